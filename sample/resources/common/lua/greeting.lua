-- The line under the home page's title. The sample's update package replaces this file.
GREETING = "青山不改，渡口相候"

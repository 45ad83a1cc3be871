-- The line under the home page's title, as the update package brings it.
GREETING = "更新已毕，欢迎归来"

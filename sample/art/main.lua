-- Draws the sample's art when it is built; docs/sample-art.md explains how.
local function run(name) dofile(SAMPLE_FOLDER .. "/art/" .. name .. ".lua") end

run("svg")
run("pieces")
run("animations")
run("bodies")
run("poses")
run("figures")
run("scenery")
run("maps")
for _, path in ipairs(filesIn(SAMPLE_FOLDER .. "/art/images")) do dofile(path) end
writeFrameFiles()

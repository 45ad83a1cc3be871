-- The scholar, whose dialogue is a script's, and the server's reports on his quests.

local FAMILY_OF_QUEST = {[101] = 100, [102] = 110}

function NormalNpc_2002()
    SysDialogText("$n，来得正好。")
    CActQuestMgr:getSingleton():ActiveQuestShow()
    SysDialogOption("告辞", NPCDLG_FUN_CLOSE, 0, 0, 0)
    SysDialogEnd()
end

-- A report is the quest, its status, and the first completion word of its family.
onMessage(_MSG_ACTQUEST, function(message)
    local quest, status, word = message:readInt(), message:readByte(), message:readInt()
    local quests = CActQuestMgr:getSingleton()
    quests:AddQuestStatus(quest, status)
    quests:AddQverFlag(FAMILY_OF_QUEST[quest], 1, 1, word, true)
    -- The last word of a row lets an open dialogue show the new state.
    quests:AddQverFlag(FAMILY_OF_QUEST[quest], 1, 10, 0, false)
end)

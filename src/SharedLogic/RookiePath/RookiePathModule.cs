using MessagePack;
using TamberLib.Modules;

namespace TamberLib.RookiePath;

/// <summary>How far a newcomer has come.</summary>
[MessagePackObject]
public sealed class RookiePathModuleState
{
    [Key(0)] public List<RookiePathStageState> Stages = [];
}

/// <summary>One stage, and which of its rewards have been taken.</summary>
[MessagePackObject]
public sealed class RookiePathStageState
{
    [Key(0)] public string StageId = "";
    [Key(1)] public bool Claimed;
    [Key(2)] public List<RookiePathChallengeState> Challenges = [];
}

/// <summary>One challenge of a stage.</summary>
[MessagePackObject]
public sealed class RookiePathChallengeState
{
    [Key(0)] public string Id = "";
    [Key(1)] public bool Claimed;
}

/// <summary>The stages that open the port to a newcomer. So far it only answers what conditions ask: no path ever begins.</summary>
[NotBuilt]
public sealed class RookiePathModule(ISharedLogic logic) : SharedLogicModule<RookiePathModuleState>(logic)
{
    /// <summary>A stage that the player has never been given stands in nobody's way, and counts as claimed.</summary>
    public bool GetStageClaimed(string stageId) => State.Stages.Find(stage => stage.StageId == stageId)?.Claimed ?? true;
}

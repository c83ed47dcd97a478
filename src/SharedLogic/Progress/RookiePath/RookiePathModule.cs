using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.Challenges;
using TamberLib.State.Commands;

namespace TamberLib.Progress.RookiePath;

/// <summary>
/// The stages that gradually unlock the port for a newcomer. All their challenges run from the start, whatever the stage.
/// </summary>
public sealed class RookiePathModule(ISharedLogic logic) : SharedLogicModule<RookiePathModuleState>(logic), ILoadableModule
{
    /// <summary>Players who own a ship of this tier before the path begins do not get one.</summary>
    const int TierOfVeterans = 2;

    /// <summary>Passes the challenge and the instances that have received something: none, if it was paid before.</summary>
    public readonly OrderedScheduledAction<string, List<(string ItemId, int Count)>> OnChallengeRewardClaimed = new(logic);

    /// <summary>Passes the stage and the instances that have received something.</summary>
    public readonly OrderedScheduledAction<string, List<(string ItemId, int Count)>> OnChallengeStageRewardClaimed = new(logic);

    [Dependency] readonly Dictionary<string, RookiePathStageDef> _RookiePathStageDefsDic = null!;
    [Dependency] readonly List<RookiePathChallengeDef> _ChallengeDefs = null!;
    [Dependency] readonly Dictionary<string, RookiePathChallengeDef> _RookiePathChallengeDefsDic = null!;
    [Dependency] readonly List<RookiePathRewardDef> _RewardDefs = null!;
    [Dependency] readonly ChallengeModule _ChallengeModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly ShipModule _ShipModule = null!;

    /// <summary>In the order of the path, without stages that have no challenges.</summary>
    public IReadOnlyList<RookiePathStage> RookiePathStages => field ??=
    [
        .. _ChallengeDefs
            .Where(challenge => _RookiePathStageDefsDic.ContainsKey(challenge.StageId))
            .GroupBy(challenge => challenge.StageId, (id, rows) => new RookiePathStage(id, [.. rows.OrderBy(row => row.Index)]))
            .OrderBy(stage => _RookiePathStageDefsDic[stage.Id].Index)
            .ThenBy(stage => stage.Id, StringComparer.Ordinal),
    ];

    /// <summary>The items of each reward id.</summary>
    public ILookup<string, RookiePathRewardDef> RookiePathRewards => field ??= _RewardDefs.ToLookup(row => row.RewardId);

    public bool HasRookiePath => State.Stages.Count > 0;

    public bool RookiePathActive => State.Stages.Exists(stage => !stage.Claimed);

    /// <summary>
    /// Stages and challenges that the definitions no longer contain are removed from the profile, and unclaimed stages get the ones that
    /// were added.
    /// </summary>
    public void Load()
    {
        foreach (var stage in State.Stages)
        {
            foreach (var stale in stage.Challenges.FindAll(challenge => !IsOf(stage, challenge.Id)))
            {
                _ChallengeModule.CancelChallenge(stale.Id);
                stage.Challenges.Remove(stale);
            }
        }

        State.Stages.RemoveAll(stage => !_RookiePathStageDefsDic.ContainsKey(stage.StageId));

        // Done last, since a challenge may have moved from one stage to another.
        foreach (var stage in State.Stages.Where(stage => !stage.Claimed))
        {
            foreach (var added in _ChallengeDefs.Where(def => IsOf(stage, def.Id) && FindChallenge(stage.StageId, def.Id) is null))
                Start(stage, added);
        }
    }

    /// <summary>A stage that the player has never been given blocks nothing, and counts as claimed.</summary>
    public bool GetStageClaimed(string stageId) => FindStage(stageId)?.Claimed ?? true;

    /// <summary>Whether the rewards of all its challenges are taken.</summary>
    public bool GetStageCompleted(string stageId) => FindStage(stageId)?.Challenges.TrueForAll(challenge => challenge.Claimed) ?? false;

    public bool GetChallengeClaimed(string stageId, string challengeId) => FindChallenge(stageId, challengeId) is { Claimed: true };

    /// <summary>How many of its challenges are completed, paid or not.</summary>
    public int GetChallengeStageProgress(string stageId) =>
        FindStage(stageId)?.Challenges.Count(challenge => _ChallengeModule.GetChallengeCompleted(challenge.Id)) ?? 0;

    public string? GetChallengeStage(string challengeId) =>
        State.Stages.Find(stage => stage.Challenges.Exists(challenge => challenge.Id == challengeId))?.StageId;

    /// <summary>Whether the template is among the rewards that the player has not taken yet.</summary>
    public bool StillGives(string templateId)
    {
        var stages = State.Stages.Where(stage => !stage.Claimed).Select(stage => _RookiePathStageDefsDic[stage.StageId].RewardId);
        var challenges = State.Stages.SelectMany(stage => stage.Challenges)
            .Where(challenge => !challenge.Claimed).Select(challenge => _RookiePathChallengeDefsDic[challenge.Id].RewardId);
        return stages.Concat(challenges).SelectMany(rewardId => RookiePathRewards[rewardId]).Any(row => row.RewardItemId == templateId);
    }

    [SharedCommand]
    public void TryStartChallenges()
    {
        if (HasRookiePath || _ShipModule.ShipItems.Any(IsShipOfVeteran))
            return;

        foreach (var stage in RookiePathStages)
        {
            var state = new RookiePathStageState { StageId = stage.Id };
            State.Stages.Add(state);
            foreach (var challenge in stage.Challenges)
                Start(state, challenge);
        }
    }

    [SharedCommand]
    public bool ClaimChallengeReward(string stageId, string challengeId)
    {
        if (!_ChallengeModule.GetChallengeCompleted(challengeId) || FindChallenge(stageId, challengeId) is not { } challenge)
            return false;

        string rewardId = _RookiePathChallengeDefsDic[challengeId].RewardId;
        bool isDue = !challenge.Claimed && RookiePathRewards.Contains(rewardId);
        var received = isDue ? Pay(rewardId) : [];
        challenge.Claimed |= isDue;
        OnChallengeRewardClaimed.Schedule(challengeId, received);
        return isDue;
    }

    [SharedCommand]
    public bool ClaimStageReward(string stageId)
    {
        if (FindStage(stageId) is not { Claimed: false } stage || !GetStageCompleted(stageId))
            return false;
        if (!_RookiePathStageDefsDic.TryGetValue(stageId, out var def) || !RookiePathRewards.Contains(def.RewardId))
            return false;

        var received = Pay(def.RewardId);
        stage.Claimed = true;
        OnChallengeStageRewardClaimed.Schedule(stageId, received);
        return true;
    }

    void Start(RookiePathStageState stage, RookiePathChallengeDef challenge)
    {
        stage.Challenges.Add(new RookiePathChallengeState { Id = challenge.Id });
        _ChallengeModule.StartChallenge(challenge.Id);
    }

    /// <summary>Whether the definitions list the challenge in that stage.</summary>
    bool IsOf(RookiePathStageState stage, string challengeId) =>
        _RookiePathChallengeDefsDic.GetValueOrDefault(challengeId)?.StageId == stage.StageId;

    List<(string ItemId, int Count)> Pay(string rewardId) => _InventoryModule
        .AddItems(RookiePathRewards[rewardId].Select(row => row.ToRequest()))
        .ConvertAll(added => (added.ItemId, added.Count));

    bool IsShipOfVeteran(string shipId) => _InventoryModule.GetItemDef<ZephInventoryItemDef>(shipId)?.Tier >= TierOfVeterans;

    RookiePathStageState? FindStage(string stageId) => State.Stages.Find(stage => stage.StageId == stageId);

    RookiePathChallengeState? FindChallenge(string stageId, string challengeId) =>
        FindStage(stageId)?.Challenges.Find(challenge => challenge.Id == challengeId);
}

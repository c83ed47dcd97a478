/*
 * Registers the tests that condition rows can name about other conditions, the date, the
 * inventory, the account level, the newcomer's path and experiments. ConditionsModule injects each
 * set and then passes it to ConditionHandlers, which calls Register and later runs the lambdas.
 * ConditionRules registers the same sets without injecting them, so Register may only capture the
 * module fields, not read from them. A test name must be unique across all sets, or the dictionary
 * of handlers throws.
 */
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.Players;
using TamberLib.Progress.RookiePath;

namespace TamberLib.Tables.Conditions;

/// <summary>Lets one condition refer to another.</summary>
public sealed class CheckConditions : IConditionSet
{
    public const string Name = "CheckCondition";

    [Dependency] readonly ConditionsModule _ConditionsModule = null!;

    /// <summary>
    /// The ids whose nested checks are still running. ConditionsModule keeps one instance of this
    /// set of tests, so nested calls share it.
    /// </summary>
    readonly HashSet<string> _CurrentArguments = [];

    public void Register(ConditionHandlers handlers) => handlers.Add<string>(Name, CheckNested);

    /// <summary>A condition that refers back to itself is not met there.</summary>
    bool CheckNested(string conditionId)
    {
        // Only nested checks are entered here, not the outermost one. If A refers to B and B to A,
        // checking A enters B, then A, and stops with false when B comes up again.
        if (!_CurrentArguments.Add(conditionId))
            return false;
        try
        {
            return _ConditionsModule.CheckCondition(conditionId);
        }
        finally
        {
            // Runs even if the check throws, as it does for an unknown id; otherwise the id would
            // count as a loop in later checks.
            _CurrentArguments.Remove(conditionId);
        }
    }
}

/// <summary>Tests of the calendar.</summary>
public sealed class DateConditions : IConditionSet
{
    [Dependency] readonly ISharedLogic _SharedLogic = null!;

    /// <summary>
    /// The date means its midnight, so 31/1/2030 is already exceeded during that day.
    /// </summary>
    public void Register(ConditionHandlers handlers) =>
        handlers.Add("CurrentDateMoreThan", (DateTime date) => _SharedLogic.CommandTimestamp > date);
}

/// <summary>Tests of what the player owns.</summary>
public sealed class InventoryConditions : IConditionSet
{
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly UpgradeItemModule _UpgradeItemModule = null!;

    public void Register(ConditionHandlers handlers)
    {
        handlers.Add("HasItem", (string templateId) => _InventoryModule.HasItem(templateId));
        handlers.Add("HasItemWithMaxLevel", (string templateId) =>
            _InventoryModule.GetTemplateAllInstanceIds(templateId).Exists(itemId => IsFullyUpgraded(itemId, templateId)));
    }

    /// <summary>
    /// An item without any upgraded stat does not count, whatever its full count is. One complete
    /// instance is enough for the test above.
    /// </summary>
    bool IsFullyUpgraded(string itemId, string templateId) =>
        _UpgradeItemModule.GetState(itemId) is { Stats.Count: > 0 } upgrades
        && upgrades.AllUpgradesCount >= _UpgradeItemModule.GetFullGradeCount(itemId, templateId, statId: null);
}

/// <summary>Tests of the account level.</summary>
public sealed class PlayerLevelConditions : IConditionSet
{
    public const string MoreThan = "PlayerLevelMoreThan";

    [Dependency] readonly AccountExperienceModule _AccountExperienceModule = null!;

    public void Register(ConditionHandlers handlers)
    {
        // The bound itself is excluded: 5 is first met at level 6.
        handlers.Add(MoreThan, (int level) => _AccountExperienceModule.CurrentLevel > level);
        handlers.Add("PlayerLevelLessThan", (int level) => _AccountExperienceModule.CurrentLevel < level);
        handlers.Add("PlayerLevelEquals", (int level) => _AccountExperienceModule.CurrentLevel == level);
    }
}

/// <summary>Tests of the newcomer's path.</summary>
public sealed class RookiePathConditions : IConditionSet
{
    public const string StageClaimed = "RookiePathStageClaimed";

    [Dependency] readonly RookiePathModule _RookiePathModule = null!;

    public void Register(ConditionHandlers handlers) =>
        handlers.Add(StageClaimed, (string stageId) => _RookiePathModule.GetStageClaimed(stageId));
}

/// <summary>Tests of the player's group in experiments.</summary>
public sealed class TestGroupConditions : IConditionSet
{
    [Dependency] readonly ABTestingModule _ABTestingModule = null!;

    public void Register(ConditionHandlers handlers)
    {
        // The argument false selects the players outside the experiment group.
        handlers.Add("CheckABGroup", (bool inExperiment) => _ABTestingModule.IsInExperimentGroup == inExperiment);
        handlers.Add("CheckCDEFGroup", (string group) => _ABTestingModule.ExtendedTestGroup.ToString() == group);
    }
}

namespace TamberLib.Tables.Conditions;

/// <summary>Checks whether a condition of the page "Conditions" is met for this player, at the time of the running command.</summary>
public sealed class ConditionsModule(ISharedLogic logic) : SharedLogicModule<ConditionsModuleState>(logic), ILoadableModule
{
    public const string LogicalAndOperator = "&&";
    public const string LogicalOrOperator = "||";

    [Dependency] readonly List<ConditionDef> _OfferConditionDefs = null!;

    ILookup<string, ConditionDef> RowsById => field ??= _OfferConditionDefs.ToLookup(row => row.ConditionId);

    ConditionHandlers Handlers => field ??= InjectedHandlers();

    /// <summary>All sets of tests, before their dependencies are injected.</summary>
    public static IConditionSet[] CreateSets() =>
    [
        new CheckConditions(), new DateConditions(), new BattlePassConditions(), new DropRouletteConditions(), new IapConditions(),
        new InventoryConditions(), new OffersConditions(), new PlayerLevelConditions(), new RookiePathConditions(),
        new TestGroupConditions(), new TriggerConditions(),
    ];

    /// <summary>
    /// The offers check conditions whenever an item arrives, so without this the tests would be collected during the first reward.
    /// </summary>
    public void Load() => _ = Handlers;

    /// <summary>Without a condition, the result is true.</summary>
    public bool CheckCondition(string? conditionId)
    {
        if (string.IsNullOrEmpty(conditionId))
            return true;
        if (!RowsById.Contains(conditionId))
            throw new InvalidOperationException($"Condition ID F-UP: {conditionId}: exc:{Environment.StackTrace}");
        return CheckCondition([.. RowsById[conditionId]]);
    }

    /// <summary>Combines the rows from first to last, and skips each test that cannot change the result so far.</summary>
    public bool CheckCondition(List<ConditionDef>? subConditions)
    {
        if (subConditions is not [var first, ..])
            return true;

        bool met = IsMet(first);
        foreach (var (previous, row) in subConditions.Zip(subConditions.Skip(1)))
        {
            met = previous.Operator switch
            {
                LogicalAndOperator => met && IsMet(row),
                LogicalOrOperator => met || IsMet(row),
                var unknown => throw UnsupportedOperator(unknown, row),
            };
        }

        return met;
    }

    public bool IsConditionMet(string? conditionName, string? argument) =>
        string.IsNullOrEmpty(conditionName) || Handlers.Run(conditionName, argument);

    static InvalidOperationException UnsupportedOperator(string? name, ConditionDef row) =>
        new($"operator {(string.IsNullOrEmpty(name) ? "EMPTY OPERATOR" : name)} not supported in condition {row.Condition}");

    bool IsMet(ConditionDef row) => IsConditionMet(row.Condition, row.Argument);

    ConditionHandlers InjectedHandlers()
    {
        var sets = CreateSets();
        foreach (var set in sets)
            Container.Inject(set);
        return new ConditionHandlers(sets);
    }
}

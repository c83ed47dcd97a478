using TamberLib.Tables.Defs;

namespace TamberLib.Tables.Conditions;

/// <summary>Offers are refreshed whenever an item is added, so one mistyped condition would make nearly every command fail.</summary>
sealed class ConditionRules : DefinitionRules
{
    protected override void Check()
    {
        var handlers = new ConditionHandlers(ConditionsModule.CreateSets());
        var conditions = Defs.ConditionDefs.ToLookup(row => row.ConditionId);
        foreach (var row in Defs.ConditionDefs)
        {
            bool isJoined = row.Operator is ConditionsModule.LogicalAndOperator or ConditionsModule.LogicalOrOperator;
            Need(isJoined || row == conditions[row.ConditionId].Last(), row, "needs the operator && or ||: another row follows");
            if (row.Condition.Length > 0 && handlers.FindFault(row.Condition, row.Argument) is { } fault)
                Need(false, row, fault);

            string subject = ConditionHandlers.SubjectOf(row.Argument);
            if (row.Condition == CheckConditions.Name)
                Need(conditions.Contains(subject), row, $"there is no condition '{subject}'");
            if (row.Condition is OffersConditions.Purchased or OffersConditions.NotPurchased or OffersConditions.ShownLessThan)
                Follow(row, subject, Defs.OfferDefDict, out _);

            // A stage that nobody has counts as claimed, so the condition would hold from the first day.
            if (row.Condition == RookiePathConditions.StageClaimed)
                Follow(row, subject, Defs.RookiePathStageDefDict, out _);
        }
    }
}

/*
 * Tests each condition row for how it is joined to the next, whether a handler can read it, and
 * whether the ids in its argument exist. Rows with the same ConditionId form one condition, in the
 * order of the table.
 */
using TamberLib.Defs;

namespace TamberLib.Conditions;

/// <summary>Offers are refreshed whenever an item is added, so one mistyped condition would fail nearly every command.</summary>
sealed class ConditionRules : IDefinitionRules
{
    public void Check(Definitions defs, DefinitionsCheck check)
    {
        var handlers = new ConditionHandlers(ConditionsModule.CreateSets());
        var conditions = defs.ConditionDefs.ToLookup(row => row.ConditionId);
        foreach (var row in defs.ConditionDefs)
        {
            bool isJoined = row.Operator is ConditionsModule.LogicalAndOperator or ConditionsModule.LogicalOrOperator;
            // Of three rows with one id, the first two need an operator, and the last may go
            // without.
            check.Need(isJoined || row == conditions[row.ConditionId].Last(), row, "needs the operator && or ||: another row follows");
            // A row with an empty condition has no handler to ask, so only its operator is
            // checked.
            if (row.Condition.Length > 0 && handlers.FindFault(row.Condition, row.Argument) is { } fault)
                check.Need(false, row, fault);

            string subject = ConditionHandlers.SubjectOf(row.Argument);
            if (row.Condition == CheckConditions.Name)
                check.Need(conditions.Contains(subject), row, $"there is no condition '{subject}'");
            if (row.Condition is OffersConditions.Purchased or OffersConditions.NotPurchased or OffersConditions.ShownLessThan)
                check.Follow(row, subject, defs.OfferDefDict, out _);
        }
    }
}

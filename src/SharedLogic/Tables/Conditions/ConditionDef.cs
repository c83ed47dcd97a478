namespace TamberLib.Tables.Conditions;

/// <summary>One test of a condition. The rows with the same id are combined from first to last, without precedence.</summary>
public sealed class ConditionDef
{
    public string ConditionId = "";

    /// <summary>Either "&amp;&amp;" or "||": combines this row with the next.</summary>
    public string Operator = "";

    /// <summary>The name of the test; an empty one always holds.</summary>
    public string Condition = "";

    /// <summary>The test's arguments, separated by commas.</summary>
    public string Argument = "";
}

[MessagePackObject]
public sealed class ConditionsModuleState;

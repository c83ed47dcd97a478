using MessagePack;

namespace TamberLib.Tables.Conditions;

/// <summary>One test of a condition. The rows of one id are joined from the first to the last, with no precedence.</summary>
public sealed class ConditionDef
{
    public string ConditionId = "";

    /// <summary>"&amp;&amp;" or "||": joins this row to the next.</summary>
    public string Operator = "";

    /// <summary>The name of the test; an empty one always holds.</summary>
    public string Condition = "";

    /// <summary>The test's arguments, with commas between them.</summary>
    public string Argument = "";
}

[MessagePackObject]
public sealed class ConditionsModuleState;

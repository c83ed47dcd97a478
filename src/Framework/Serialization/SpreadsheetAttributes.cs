namespace TamberLib.Serialization;

/// <summary>The page of the design spreadsheet that a table of definitions comes from. The shared logic uses it to find tables.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class GooglePageRefAttribute(string pageName) : Attribute
{
    public string PageName => pageName;
}

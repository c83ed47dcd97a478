namespace TamberLib.Serialization;

/// <summary>The page of the design spreadsheet that a table of definitions comes from. The shared logic finds tables by it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class GooglePageRefAttribute(string pageName) : Attribute
{
    public string PageName => pageName;
}

/// <summary>The spreadsheet that definitions are read from, and where its exported copy goes. Only builds of tools keep it.</summary>
[System.Diagnostics.Conditional("EDITOR")]
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Field)]
public sealed class GoogleSpreadsheetUriAttribute(string uri, string? copyTo = null) : Attribute
{
    public string Uri => uri;
    public string? CopyTo => copyTo;
}

namespace Zeph.Items;

/// <summary>Entity templates and view configurations are matched by a number, which both derive from the template's name.</summary>
public static class ViewIds
{
    /// <summary>The view id for the last part of a template's path, such as a main item id or "FireStatusEffect"; never 0.</summary>
    public static int Of(string templateName) => TextHash.Of(templateName) | 1;
}

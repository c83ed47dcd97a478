using Quill.Localization;
using Zeph.Items.Records;

namespace Zeph.UI;

/// <summary>The names of the ship classes on the screen.</summary>
public static class ShipClasses
{
    public static string ClassName(this ShipItem ship) => LocalizedString.GetValue(ship.ClassKey());

    public static string ClassKey(this ShipItem ship) => $"ShipTypeName/{ship.Definition.ItemPreviewType}";

    public static string ClassIcon(this ShipItem ship) => GameIcons.Of(ship.Definition.ItemPreviewType);
}

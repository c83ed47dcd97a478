using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.Pass.Standalone;

/// <summary>A panel with three amounts of a season: silver, gold and keys. Whoever places it says what they are.</summary>
public sealed class BPSeasonBankWidget : Widget
{
    public required Text SoftAmount { get; init; }
    public required Text HardAmount { get; init; }
    public required Text KeysAmount { get; init; }

    public static BPSeasonBankWidget Build(IElement parent)
    {
        var panel = parent.Panel().AsRow(12, 24);
        panel.Label("", TextStyle.PanelTitle).Says("Pass/Bank");
        return panel.Add(
            new BPSeasonBankWidget { SoftAmount = Amount("credits"), HardAmount = Amount("gold"), KeysAmount = Amount("key") });

        Text Amount(string icon)
        {
            var row = panel.Row(8, new Insets(16, 0, 0, 0));
            row.Icon(icon, 26);
            return row.Label("0", TextStyle.Figure(20));
        }
    }
}

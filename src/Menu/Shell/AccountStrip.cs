using Quill.Toolbox;
using TamberLib.Constants;
using Vantor.Interface;
using VantorDI;
using Zeph.Localization;
using Zeph.Online.Backend;
using Zeph.Profile.Inventory;
using Zeph.Signals;
using Zeph.UI;

namespace Zeph.Shell;

/// <summary>The account's level, silver and gold, for the head of a screen.</summary>
public sealed class AccountStrip : ScreenWidget
{
    [Dependency] readonly AccountInfoService _Account = null!;
    [Dependency] readonly InventoryService _Inventory = null!;

    public required Text Level { get; init; }
    public required Text Silver { get; init; }
    public required Text Gold { get; init; }

    public static AccountStrip Build(IElement row)
    {
        var plate = row.Panel().Sized(0, 56).AsRow(24, new Insets(20, 0));
        return plate.Add(new AccountStrip { Level = Figure("xp"), Silver = Figure("credits"), Gold = Figure("gold") });

        Text Figure(string icon)
        {
            var pair = plate.Row(8);
            pair.Icon(icon, 26);
            return pair.Label("", TextStyle.Figure(20));
        }
    }

    protected override void OnCreated()
    {
        Connect(ContainerHolder.Container);
        Listen<CurrencyChangesSignal>(_ => Show());
        Listen<ChangeLevelExpInfoSignal>(_ => Show());
        Show();
    }

    void Show()
    {
        Level.Says("Port/Level", _Account.Level);
        Silver.Value = _Inventory.GetInventoryItemCount(CurrencyConstants.SoftCurrencyItemId).ToSpacedString();
        Gold.Value = _Inventory.GetInventoryItemCount(CurrencyConstants.HardCurrencyItemId).ToSpacedString();
    }
}

/*
 * Fills the port's roulette tile with the season's colour, the player's keys and a countdown. The
 * constructor builds the tile, and Refresh reads everything anew from DropRouletteService;
 * MenuDropRouletteService calls it when currencies, the rookie path or the season change.
 */
using TamberLib.Trade.Roulettes;
using Zeph.Shell.Port;
using Zeph.UI.Timers;

namespace Zeph.Events.Roulettes;

/// <summary>The port's tile for the roulettes, with the player's keys and the time left in the season.</summary>
public sealed class DropRoulettePreviewWidget : ScreenWidget
{
    const int MaxKeysShown = 99;

    /// <summary>One for each look of the normal key.</summary>
    static readonly Color[] _Colors = [Palette.Paid, Palette.Info, Palette.OfRarity("Mythical")];

    [Dependency] readonly DropRouletteService _Roulettes = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;

    readonly PortTile _Tile;
    readonly Icon _Symbol;
    readonly Countdown _Countdown;

    public DropRoulettePreviewWidget(IElement place, Action clicked)
    {
        _Tile = new PortTile(place, _Colors[0], clicked).Named("roulette").WithHint("Menu/DropRoulette/PortHint");
        _Tile.Add(this);
        Connect();
        _Tile.Title.Says("Menu/DropRoulette/Title");
        _Symbol = _Tile.AddSymbol("wheel");
        _Tile.Lines.Spacer();
        _Countdown = new Countdown(_Tile.Lines, size: 14);
    }

    public Button Button => _Tile.Button;

    public void Refresh()
    {
        // Shown just while a season is running and the rookie path has unlocked the roulettes.
        this.Shown(_Roulettes is { HasRouletteActive: true, IsAvailable: true });
        // KeyLook runs from 0 to KeyLooks - 1, so _Colors needs at least that many entries. Season
        // 5 gives (5 - 1) % 3 = 1, the second colour.
        _Tile.Tint = _Colors[_Roulettes.KeyLook];
        _Symbol.Color = Color.Lerp(_Colors[_Roulettes.KeyLook], Color.White, 0.35f);
        _Tile.Subtitle.Value = $"{KeysOf(RouletteType.Normal)}  {KeysOf(RouletteType.Premium)}";
        _Tile.Badge.Count = _Roulettes.CountNormalRouletteKey + _Roulettes.CountPremiumRouletteKey;
        _Countdown.CountDownTo(_Roulettes.EndTime);
    }

    string KeysOf(RouletteType type)
    {
        int count = _Roulettes.CountKeys(type);
        // 99 keys read "99", 120 read "99+".
        return _TextIcons.Price(_Roulettes.ShownKeyOf(type), Math.Min(count, MaxKeysShown)) + (count > MaxKeysShown ? "+" : "");
    }
}

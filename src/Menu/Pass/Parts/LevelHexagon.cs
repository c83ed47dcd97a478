namespace Zeph.Pass.Parts;

/// <summary>The number of a level or a stage on a hexagon, which is lit once the player has reached it.</summary>
public sealed class LevelHexagon : Widget
{
    const float RimWidth = 2, FigurePerSize = 0.4f;

    Icon _Rim = null!, _Face = null!;

    public Text Number { get; private set; } = null!;

    public bool IsLit
    {
        get;
        set
        {
            field = value;
            _Rim.Color = value ? Palette.SignalHi : Palette.Ink600;
            _Face.Color = value ? Palette.Signal : Palette.Ink800;
            Number.Color = value ? Palette.OnSignal : Palette.TextHi;
        }
    }

    public static LevelHexagon Build(IElement parent, float size, bool lit = false)
    {
        var hexagon = parent.Box("level").Sized(size).Add(new LevelHexagon());
        hexagon._Rim = hexagon.Icon("hexagon", size);
        hexagon._Face = hexagon.Icon("hexagon", size - 2 * RimWidth);
        hexagon.Number = hexagon.Label("", TextStyle.Figure(MathF.Round(size * FigurePerSize))).At(Anchor.Center);
        hexagon.IsLit = lit;
        return hexagon;
    }
}

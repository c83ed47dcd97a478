namespace Zeph.Pass.Parts;

/// <summary>The number of a level or a stage on a hexagon, which is lit once the player has reached it.</summary>
public sealed class LevelHexagon : Widget
{
    const float RimWidth = 2, FigurePerSize = 0.4f;

    readonly Icon _Rim, _Face;

    public LevelHexagon(IElement parent, float size, bool lit = false)
    {
        parent.Box("level").Sized(size).Add(this);
        _Rim = this.Icon("hexagon", size);
        _Face = this.Icon("hexagon", size - 2 * RimWidth);
        Number = this.Label("", TextStyle.Figure(MathF.Round(size * FigurePerSize))).At(Anchor.Center);
        IsLit = lit;
    }

    public Text Number { get; }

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
}

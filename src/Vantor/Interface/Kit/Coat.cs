namespace Vantor.Interface;

public enum ButtonKind
{
    Secondary,

    /// <summary>The main action. One for each screen, at the bottom right.</summary>
    Primary,
    Quiet,
    Danger,

    /// <summary>Costs real money.</summary>
    Paid,
}

/// <summary>The colours of a control in one state.</summary>
readonly record struct Coat(Color Top, Color Bottom, Color Border, Color Ink)
{
    public static Coat Disabled => Flat(Palette.Ink800.WithAlpha(0.7f), Palette.Line.WithAlpha(0.1f), Palette.TextLow.WithAlpha(0.75f));

    public static Coat IconButton =>
        new(Palette.Ink800.WithAlpha(0.86f), Palette.Ink900.WithAlpha(0.88f), Palette.Line.WithAlpha(0.2f), Palette.TextHi);

    public static Coat Field => Flat(Palette.Ink900, Palette.Line.WithAlpha(0.25f), Palette.TextHi);

    public static Coat Flat(Color fill, Color border, Color ink) => new(fill, fill, border, ink);

    public static Coat Of(ButtonKind kind, ControlState state) => kind switch
    {
        ButtonKind.Primary => new Coat(
                Color.Lerp(Palette.SignalHi, Palette.Signal, 0.45f), Color.Lerp(Palette.Signal, Palette.SignalLo, 0.25f),
                Color.White.WithAlpha(0.45f), Palette.OnSignal)
            .Bright(state, Palette.SignalLo),
        ButtonKind.Paid =>
            new Coat(Palette.PaidHi, Palette.Paid, Color.White.WithAlpha(0.4f), Palette.OnPaid).Bright(state, Palette.PaidLo),
        ButtonKind.Danger => Flat(Palette.Bad.WithAlpha(0.16f), Palette.Bad.WithAlpha(0.75f), Palette.BadText)
            .Through(state, Flat(Palette.Bad.WithAlpha(0.32f), Palette.Bad, Color.White), Palette.Ink900),
        ButtonKind.Quiet => Flat(Palette.Line.WithAlpha(0), Color.Clear, Palette.TextHi)
            .Through(state, Flat(Palette.Line.WithAlpha(0.12f), Color.Clear, Palette.TextHi), Palette.Ink900),
        _ => new Coat(Palette.Ink700.WithAlpha(0.95f), Palette.Ink800.WithAlpha(0.95f), Palette.Line.WithAlpha(0.3f), Palette.TextHi)
            .Dark(state),
    };

    /// <summary>The states of a dark surface.</summary>
    public Coat Dark(ControlState state) => Through(
        state, new Coat(Color.Lerp(Top, Palette.Line, 0.16f), Color.Lerp(Bottom, Palette.Line, 0.16f), Palette.Line.WithAlpha(0.6f), Ink),
        Palette.Ink900);

    public Coat Towards(Coat other, float share) => new(
        Color.Lerp(Top, other.Top, share), Color.Lerp(Bottom, other.Bottom, share), Color.Lerp(Border, other.Border, share),
        Color.Lerp(Ink, other.Ink, share));

    public void Paint(Shape plate) => (plate.Color, plate.EndColor, plate.BorderColor) = (Top, Bottom, Border);

    Coat Bright(ControlState state, Color pressed) =>
        Through(state, this with { Top = Color.Lerp(Top, Color.White, 0.35f), Bottom = Color.Lerp(Bottom, Color.White, 0.25f) }, pressed);

    Coat Through(ControlState state, Coat hovered, Color pressed) =>
        Towards(hovered, state.Hover).Towards(this with { Top = pressed, Bottom = pressed }, state.Press).Towards(Disabled, state.Disabled);
}

namespace Vantor.Interface;

/// <summary>The colours of the interface, as on the screen. Signal means "you" or "go"; a calm screen has one signal button.</summary>
public static class Palette
{
    public static Color Abyss { get; } = Named("abyss");
    public static Color Ink900 { get; } = Named("ink-900");
    public static Color Ink850 { get; } = Named("ink-850");
    public static Color Ink800 { get; } = Named("ink-800");
    public static Color Ink700 { get; } = Named("ink-700");
    public static Color Ink600 { get; } = Named("ink-600");
    public static Color Line { get; } = Named("line");
    public static Color TextHi { get; } = Named("text-hi");
    public static Color TextMid { get; } = Named("text-mid");
    public static Color TextLow { get; } = Named("text-low");
    public static Color Signal { get; } = Named("signal");
    public static Color SignalHi { get; } = Named("signal-hi");
    public static Color SignalLo { get; } = Named("signal-lo");
    public static Color OnSignal { get; } = Named("on-signal");
    public static Color Ally { get; } = Named("ally");
    public static Color Enemy { get; } = Named("enemy");
    public static Color Self { get; } = Named("self");
    public static Color Good { get; } = Named("good");
    public static Color Warn { get; } = Named("warn");
    public static Color Bad { get; } = Named("bad");
    public static Color Info { get; } = Named("info");
    public static Color Oxygen { get; } = Named("oxygen");
    public static Color PaidHi { get; } = Named("paid-hi");
    public static Color Paid { get; } = Named("paid");
    public static Color PaidLo { get; } = Named("paid-lo");
    public static Color OnPaid { get; } = Named("on-paid");
    public static Color BadText { get; } = Named("bad-text");
    public static Color Chart { get; } = Named("chart");
    public static Color ChartDeep { get; } = Named("chart-deep");
    public static Color Land { get; } = Named("land");
    public static Color Shore { get; } = Named("shore");

    /// <summary>The red of plates with white text, for which <see cref="Bad"/> is too bright.</summary>
    public static Color BadLo { get; } = Named("bad-lo");

    /// <summary>The colour of a rarity by its name in any case; that of "none" for an unknown one.</summary>
    public static Color OfRarity(string name) =>
        StyleSheet.Shipped.Rarities.GetValueOrDefault(name.ToLowerInvariant(), StyleSheet.Shipped.Rarities["none"]);

    /// <summary>The colour of a currency or another good by the name of its icon; null for other icons.</summary>
    public static Color? OfGood(string icon) => StyleSheet.Shipped.Goods.TryGetValue(icon, out var color) ? color : null;

    /// <summary>Reads "#RRGGBB", "#RRGGBBAA" or the name of a token, such as "text-mid".</summary>
    public static Color? Find(string text) =>
        StyleSheet.Shipped.Colors.TryGetValue(text, out var color) || Color.TryParse(text, out color) ? color : null;

    static Color Named(string name) => StyleSheet.Shipped.Colors[name];
}

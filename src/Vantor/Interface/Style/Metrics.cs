namespace Vantor.Interface;

/// <summary>The measures that all screens share, in units of a canvas 1080 high.</summary>
public static class Metrics
{
    /// <summary>In a window wider than this, controls keep within reach of the eye, and only what lies behind them goes on.</summary>
    public const float MaxCanvasWidth = 2560;

    /// <summary>How far things that move forward lean, for each unit of their height.</summary>
    public static float Rake { get; } = StyleSheet.Shipped.Rake;

    public static float TextLineHeight { get; } = StyleSheet.Shipped.TextLineHeight;
    public static float TitleLineHeight { get; } = StyleSheet.Shipped.TitleLineHeight;

    public static float KeyCorner { get; } = StyleSheet.Shipped.Corners["key"];
    public static float RakedCorner { get; } = StyleSheet.Shipped.Corners["raked"];
    public static float ButtonCorner { get; } = StyleSheet.Shipped.Corners["button"];
    public static float IconButtonCorner { get; } = StyleSheet.Shipped.Corners["iconButton"];
    public static float PanelCorner { get; } = StyleSheet.Shipped.Corners["panel"];
    public static float WindowCorner { get; } = StyleSheet.Shipped.Corners["window"];
    public static float CardCut { get; } = StyleSheet.Shipped.Corners["cutCard"];
    public static float AbilityCut { get; } = StyleSheet.Shipped.Corners["cutAbility"];
}

namespace Zeph.UI;

/// <summary>The two sets of colours that a screen can ask for.</summary>
public enum UIThemeType { Light, Dark }

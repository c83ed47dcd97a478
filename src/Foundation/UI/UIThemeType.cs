namespace Zeph.UI;

/// <summary>The two colour schemes that a screen can use.</summary>
public enum UIThemeType { Light, Dark }

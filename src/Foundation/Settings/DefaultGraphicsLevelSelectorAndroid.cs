namespace Quill.Settings;

/// <summary>Leaves the first graphics level to the platform, which knows whether there is a graphics card.</summary>
public sealed class DefaultGraphicsLevelSelectorAndroid : IDefaultGraphicLevelSelector
{
    public int GetDefaultGraphicsLevel() => App.Current.Graphics.FittingLevel;
}

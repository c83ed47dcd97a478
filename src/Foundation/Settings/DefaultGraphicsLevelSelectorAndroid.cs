namespace Quill.Settings;

/// <summary>Lets the platform choose the first graphics level, since it knows whether there is a graphics card.</summary>
public sealed class DefaultGraphicsLevelSelectorAndroid : IDefaultGraphicLevelSelector
{
    public int GetDefaultGraphicsLevel() => App.Current.Graphics.FittingLevel;
}

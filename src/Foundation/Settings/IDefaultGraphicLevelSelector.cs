namespace Quill.Settings;

/// <summary>Chooses the graphics level of a first start.</summary>
public interface IDefaultGraphicLevelSelector
{
    int GetDefaultGraphicsLevel();
}

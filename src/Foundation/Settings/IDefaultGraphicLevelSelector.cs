namespace Quill.Settings;

/// <summary>Chooses the graphics level of a first start.</summary>
[NotBuilt]
public interface IDefaultGraphicLevelSelector;

using Vantor.Drawing;

namespace TamberLib.Toolbox.Components;

/// <summary>Marks an object whose materials have a winter look. It switches nothing by itself.</summary>
public sealed class EnableMaterialWinterMode : Component
{
    public string WinterModeName { get; init; } = "";
    public ShaderId WinterModeId { get; } = "_WINTERMODE";
}

/// <summary>Marks the place on a screen for the game's version.</summary>
public sealed class VersionVisualizer : Component;

/// <summary>Marks the place on a debug screen for a warning about input.</summary>
public sealed class InputSystemWarning : Component;

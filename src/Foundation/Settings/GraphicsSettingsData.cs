namespace Zeph.Settings;

public enum GraphicsLevel { Low, Medium, High, Ultra }

/// <summary>How fine the mesh of the sea is.</summary>
public enum OceanMeshResolution { Low, Medium, High }

/// <summary>The post-processing steps of a frame.</summary>
[Flags]
public enum PostprocessingModules { None = 0, Bloom = 1, Vignette = 2, Tonemapping = 4, ColorAdjustments = 8, ChromaticAberration = 16 }

/// <summary>What one graphics level switches on.</summary>
public readonly record struct GraphicsSettingsData(
    bool RenderShadows, OceanMeshResolution OceanMeshResolution, PostprocessingModules PostprocessingModuleStates);

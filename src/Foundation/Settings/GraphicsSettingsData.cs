namespace Zeph.Settings;

/// <summary>How fine the mesh of the sea is.</summary>
public enum OceanMeshResolution { Low, Medium, High }

/// <summary>What one graphics level switches on; the table of post-processing modules is shared.</summary>
public readonly record struct GraphicsSettingsData(
    bool RenderShadows, OceanMeshResolution OceanMeshResolution, IReadOnlyDictionary<Type, bool> PostprocessingModuleStates);

using Zeph.Settings;

namespace Zeph.Signals;

/// <summary>The graphics level has changed; carries the settings of the new one.</summary>
public readonly record struct ApplyGraphicsSettingsSignal(GraphicsSettingsData Data);

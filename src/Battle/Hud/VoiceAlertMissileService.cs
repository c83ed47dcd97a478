namespace Zeph.Hud;

/// <summary>Spoken missile alert.</summary>
[NotBuilt]
public sealed class VoiceAlertMissileService;

namespace Zeph.Audio;

/// <summary>Knows the crew's voice lines.</summary>
[NotBuilt]
public sealed class VoiceConfigService;

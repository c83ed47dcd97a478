namespace Zeph.Audio;

/// <summary>Queues the crew's voice lines.</summary>
[NotBuilt]
public sealed class VoiceSoundService
{
    public void AddVoiceToQueue(string name) { }
}

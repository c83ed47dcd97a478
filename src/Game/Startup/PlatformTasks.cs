using MessagePack;
using Quill.Serialization;

namespace Zeph.Startup;

/// <summary>Makes the game's formats the default for calls that do not name one.</summary>
public sealed class MessagePackInitializationTask : AutoCompletedTask
{
    protected override void AutoCompletedRun() => MessagePackSerializer.DefaultOptions = MessagePackFormat.Options;
}

/// <summary>Sets how many seconds without input may pass before the screen dims; -1 keeps it on as long as the game runs.</summary>
public sealed class SetSleepTimeoutTask(int targetTimeout) : AutoCompletedTask
{
    protected override void AutoCompletedRun() => App.Current.Window?.KeepsScreenOn = targetTimeout < 0;
}

/// <summary>Creates the object that represents the player's ears in every scene.</summary>
public sealed class CreateAudioListener : AutoCompletedTask
{
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun()
    {
        var listener = new SceneObject("AudioListener");
        listener.KeepAcrossScenes();
        _Container.RegisterInstance(listener.Add(new AudioListenerController()));
    }
}

/// <summary>Makes the texts, which the loading screen already uses, available as a service.</summary>
public sealed class RegisterLocalizationTask : AutoCompletedTask
{
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun() =>
        _Container.RegisterInstance<ILocalization>(_Container.RegisterAndLoadService(LocalizationService.Of(App.Current)));
}

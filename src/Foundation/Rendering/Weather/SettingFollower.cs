using Quill.Settings;

namespace Zeph.Rendering.Weather;

/// <summary>Switches something of its scene with yes-or-no settings of the player.</summary>
public abstract class SettingFollower : Component
{
    readonly List<(string Setting, Action<bool> Apply)> _Followed = [];

    [Dependency] readonly ISettingsService? _SettingsService;

    protected abstract void Follow();

    /// <summary>Calls back now, and then on every change.</summary>
    protected void Follow(string setting, Action<bool> apply)
    {
        _Followed.Add((setting, apply));
        _SettingsService?.SetupAndSubscribe(setting, apply);
    }

    protected override void OnFirstFrame()
    {
        ContainerHolder.Container.Inject(this);
        Follow();
    }

    protected override void OnDestroyed() => _Followed.ForEach(followed => _SettingsService.Unsubscribe(followed.Setting, followed.Apply));
}

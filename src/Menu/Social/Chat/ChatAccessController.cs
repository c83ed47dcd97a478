using Quill.Services;
using Quill.Settings;
using Quill.Signals;
using Zeph.Online.Backend;
using Zeph.Settings;

namespace Zeph.Social.Chat;

/// <summary>Opens the port's chat from a certain level on, unless the player has switched it off.</summary>
public sealed class ChatAccessController : ILoadableService, IUnloadableService
{
    public const int UnlockLevel = 5;

    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly ISettingsService _SettingsService = null!;
    [Dependency] readonly MenuChatService _MenuChat = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    public bool IsChatEnabled { get; private set; }

    public static bool IsUnlocked(AccountInfoService account) => account.Level >= UnlockLevel;

    public void Load()
    {
        _SignalBus.Subscribe<ChangeLevelExpInfoSignal>(_ => Apply(IsChatEnabled), this);
        _SettingsService.SetupAndSubscribe<bool>(SettingNames.ChatEnabled, Apply);
    }

    public void Unload() => _SettingsService.Unsubscribe<bool>(SettingNames.ChatEnabled, Apply);

    void Apply(bool isEnabled)
    {
        IsChatEnabled = isEnabled;
        if (isEnabled && IsUnlocked(_AccountInfoService))
            _MenuChat.Initialize();
        else
            _MenuChat.Deinitialize();
    }
}

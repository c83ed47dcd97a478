using Quill.Formatting;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Progress.Players;
using Vantor.Interface;
using Zeph.Online.Backend;
using Zeph.Settings.Views;
using Zeph.UI.Windows;
using static Zeph.Localization.Constants;

namespace Zeph.Settings;

/// <summary>Renames the player, or says why a name is not possible.</summary>
public sealed class AccountNameSettingsController : IDisposable
{
    readonly AccountInfoService _AccountInfoService;
    readonly IWindowsService _UIWindowService;
    readonly ILocalization _Localization;
    readonly AccountNameView _AccountNameView;

    public AccountNameSettingsController(
        AccountInfoService account, IWindowsService windows, ILocalization localization, AccountNameView view)
    {
        _AccountInfoService = account;
        _UIWindowService = windows;
        _Localization = localization;
        _AccountNameView = view;
        view.OnButtonClick += OnApply;
        view.OnValueChanged += OnTyped;
        view.InputField.Submitted += OnSubmitted;
        Reset();
    }

    public void Reset() => _AccountNameView.Reset(_AccountInfoService.Nickname);

    public void Dispose()
    {
        _AccountNameView.OnButtonClick -= OnApply;
        _AccountNameView.OnValueChanged -= OnTyped;
        _AccountNameView.InputField.Submitted -= OnSubmitted;
    }

    /// <summary>What others see of a name: their games leave emoji out.</summary>
    static string NameIn(string text) => text.RemoveSurrogates();

    void OnTyped(string text) =>
        _AccountNameView.AppplyButton.Shown(text != _AccountInfoService.Nickname).Interactable = NicknameModule.IsAllowed(NameIn(text));

    /// <summary>Enter presses the button, which is disabled for a name that is not possible; the player still learns why.</summary>
    void OnSubmitted(string text)
    {
        if (!NicknameModule.IsAllowed(NameIn(text)))
            OnApply(text);
    }

    void OnApply(string text)
    {
        if (text == _AccountInfoService.Nickname)
            return;
        App.Current.Interface.Focus.Select(null);
        if (_AccountInfoService.UpdateNickname(NameIn(text), userAction: true))
            Reset();
        else
            ExplainRefusal();
    }

    /// <summary>The text stays in the field, so that the player can correct it.</summary>
    void ExplainRefusal()
    {
        _AccountNameView.InputField.HasError = true;

        // Modal, because in battle the settings are a window themselves, and an ordinary one would wait behind it.
        _UIWindowService.ScheduleWindowOpening(
            typeof(DialogWindow), WindowsParameters.DefaultModal,
            DialogWindow.SetupData.GetWarningPopUpWithCancelButton(
                _Localization, _Localization.Get(MenuStringKeys.InvalidNameKey), _Localization.Get(MenuStringKeys.ChooseDifferentNameKey)),
            _ => _AccountNameView.InputField.Activate());
    }
}

using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.Settings.Views;

/// <summary>A text field with a button that applies the text; Enter presses it too.</summary>
public abstract class TextEntryView : Widget
{
    public event Action<string>? OnButtonClick, OnValueChanged;

    public TextField InputField { get; private set; } = null!;
    public Button AppplyButton { get; private set; } = null!;

    public static T Build<T>(IElement parent, string buttonKey, int maxLength) where T : TextEntryView, new()
    {
        var view = parent.Row(12).Add(new T());
        view.InputField = view.Field(maxLength: maxLength).Sized(0, 46).Grow();
        view.AppplyButton = view.Button("", view.Apply, ButtonKind.Primary, height: 46).Says(buttonKey);
        view.InputField.Changed += text => view.OnValueChanged.RaiseEach(text);
        view.InputField.Submitted += _ => view.AppplyButton.Click();
        return view;
    }

    /// <summary>Shows a text that does not need to be applied.</summary>
    public void Reset(string text)
    {
        InputField.SetWithoutEvent(text);
        AppplyButton.Shown(false);
    }

    void Apply() => OnButtonClick.RaiseEach(InputField.Value);
}

public sealed class AccountNameView : TextEntryView;

public sealed class PromoCodeView : TextEntryView;

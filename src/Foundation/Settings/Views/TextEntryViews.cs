using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.Settings.Views;

/// <summary>A text field with a button that applies the text; Enter presses it too.</summary>
public abstract class TextEntryView : Widget
{
    protected TextEntryView(IElement parent, string buttonKey, int maxLength)
    {
        parent.Row(12).Add(this);
        InputField = this.Field(maxLength: maxLength).Sized(0, 46).Grow();
        AppplyButton = this.Button("", Apply, ButtonKind.Primary, height: 46).Says(buttonKey);
        InputField.Changed += text => OnValueChanged.RaiseEach(text);
        InputField.Submitted += _ => AppplyButton.Click();
    }

    public event Action<string>? OnButtonClick, OnValueChanged;

    public TextField InputField { get; }
    public Button AppplyButton { get; }

    /// <summary>Shows a text that does not need to be applied.</summary>
    public void Reset(string text)
    {
        InputField.SetWithoutEvent(text);
        AppplyButton.Shown(false);
    }

    void Apply() => OnButtonClick.RaiseEach(InputField.Value);
}

public sealed class AccountNameView(IElement parent, int maxLength) : TextEntryView(parent, "Settings/Rename", maxLength);

public sealed class PromoCodeView(IElement parent, int maxLength) : TextEntryView(parent, "Settings/Redeem", maxLength);

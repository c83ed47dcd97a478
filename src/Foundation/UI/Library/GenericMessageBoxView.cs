using Vantor.Interface;
using Zeph.Localization;

namespace TamberLib.UI.Library;

/// <summary>
/// The content and the actions of a message box. Its texts must already be translated; a button without a label is not shown.
/// </summary>
public sealed record GenericMessageBoxDef
{
    public const string DefaultPrefabName = "GenericMessageBoxScreen";

    public string Caption { get; init; } = "";
    public string Description { get; init; } = "";

    /// <summary>The name of an icon; an unknown one shows none.</summary>
    public string Icon { get; init; } = "";
    public string ButtonALabel { get; init; } = "";
    public string ButtonBLabel { get; init; } = "";
    public Action? ButtonAAction { get; init; }
    public Action? ButtonBAction { get; init; }
    public Action? TapAnywhereAction { get; init; }
    public string Prefab { get; init; } = DefaultPrefabName;

    /// <summary>If false, a press only runs its action, and the box stays.</summary>
    public bool AutoHide { get; init; } = true;

    /// <summary>Adds the player's id, which support will ask for.</summary>
    public bool ShowIdentity { get; init; }
}

public interface IMessageBoxView
{
    string Caption { set; }
    string Description { set; }

    /// <param name="identity">If null, there is no line for it.</param>
    void UpdateView(GenericMessageBoxDef message, string? identity);
}

/// <summary>The message box in the house style; button A is the primary one.</summary>
public sealed class GenericMessageBoxView : Widget, IMessageBoxView
{
    readonly WindowFrame _Frame;
    readonly Text _Description;
    readonly Icon _Icon;

    public GenericMessageBoxView(IElement root)
    {
        root.Add(this);
        _Frame = root.Window("", 800);
        var row = _Frame.Body.Row(16, across: Align.Start);
        _Icon = row.Icon("", 32, Palette.Warn);
        _Description = row.Paragraph("", new TextStyle(20), Palette.TextHi).Grow();
        PlayerId = _Frame.Body.Label("", TextStyle.Small, Palette.TextLow);
        ButtonB = _Frame.Footer.Button("");
        ButtonA = _Frame.Footer.Button("", kind: ButtonKind.Primary);
    }

    public Text PlayerId { get; }
    public Button ButtonA { get; }
    public Button ButtonB { get; }
    public bool HaveActiveBtn => ButtonA.Object.Active || ButtonB.Object.Active;

    public string Caption { set => _Frame.Title.Value = value; }
    public string Description { set => _Description.Shown(value.Length > 0).Value = value; }

    public void UpdateView(GenericMessageBoxDef message, string? identity)
    {
        Caption = message.Caption;
        Description = message.Description;
        _Icon.Shown(Icons.Has(message.Icon)).IconName = Icons.Has(message.Icon) ? message.Icon : null;
        PlayerId.Shown(identity is not null).Says("MessageBox/PlayerId", identity);
        ButtonA.Shown(message.ButtonALabel.Length > 0).Caption!.Value = message.ButtonALabel;
        ButtonB.Shown(message.ButtonBLabel.Length > 0).Caption!.Value = message.ButtonBLabel;
        _Frame.Footer.Shown(HaveActiveBtn);
    }
}

using Quill.UI.Windows;
using Vantor.Interface;
using Zeph.Localization;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Online.Backend;

/// <summary>Lets the player choose between this device's profile and the one that belongs to their platform's account.</summary>
[Window("StateConflictWindow")]
public sealed class StateConflictWindow : WindowBase<StateConflictWindow.WindowResult, StateConflictWindow.SetupData>
{
    public enum WindowResult { LocalProfile, RemoteProfile }

    public PlayerStateInfoView AdditionalStateView { get; private set; } = null!;
    public PlayerStateInfoView RecommendedStateView { get; private set; } = null!;

    protected override void Build()
    {
        var frame = this.Window("", 960);
        frame.Title.Says("Window/ConflictState/Title");
        frame.Body.Paragraph("", new TextStyle(20), Palette.TextHi).Says("Window/ConflictState/Text");
        var sides = frame.Body.Row(16, across: Align.Stretch);
        AdditionalStateView = new PlayerStateInfoView(sides, ButtonKind.Secondary, Select);
        RecommendedStateView = new PlayerStateInfoView(sides, ButtonKind.Primary, Select);
        frame.Footer.Shown(false);
    }

    protected override void InitializeWindow(SetupData setup)
    {
        bool isFirstAhead = setup.FirstState.IsAheadOf(setup.SecondState);
        RecommendedStateView.Setup(isFirstAhead ? setup.FirstState : setup.SecondState);
        AdditionalStateView.Setup(isFirstAhead ? setup.SecondState : setup.FirstState);
    }

    void Select(bool local) => CloseWith(local ? WindowResult.LocalProfile : WindowResult.RemoteProfile);

    public sealed record SetupData(StateData FirstState, StateData SecondState);
}

/// <summary>One side of the choice. It shows only the ship's name, because her picture needs services that start after the login.</summary>
public sealed class PlayerStateInfoView : Widget
{
    readonly Text _Header, _Nickname, _Level, _Ship, _Rank;
    readonly Bar _Experience;
    bool _IsLocal;

    /// <param name="select">Receives whether the profile is this device's.</param>
    public PlayerStateInfoView(IElement parent, ButtonKind kind, Action<bool> select)
    {
        parent.Plate(Palette.Abyss.WithAlpha(0.6f), 8).Bordered(Palette.Line.WithAlpha(0.16f)).Sized(1, 0).Grow().AsColumn(10, padding: 20)
            .Add(this);
        _Header = this.Label("", TextStyle.SmallLabel, Palette.TextMid).Aligned(TextAlign.Left);
        _Nickname = this.Label("", TextStyle.PanelTitle).Aligned(TextAlign.Left).Shortened();
        _Experience = this.Bar(Palette.OfGood("xp")!.Value);
        _Level = this.Paragraph("");
        _Ship = this.Paragraph("", new TextStyle(20), Palette.TextHi);
        _Rank = this.Paragraph("");
        SelectStateButton = this.Button("", () => select(_IsLocal), kind);
    }

    public Button SelectStateButton { get; }

    public void Setup(StateData state)
    {
        _IsLocal = state.Local;
        string side = state.Local ? "Local" : "Cloud";
        _Header.Says("Window/ConflictState/Header/" + side);
        _Nickname.Literal = state.Nickname;
        _Experience.Value = state.ExperienceNormalized;
        _Level.Says("Window/ConflictState/Level", state.Level, state.ExperienceView);
        _Ship.Says(GetItemNameKey(state.BestShipDef!.Id));
        _Rank.Says("Window/ConflictState/Rank", state.Rank);
        SelectStateButton.Says("Window/ConflictState/Button/" + side);
    }
}

/*
 * Builds the player's card once, in the constructor: a rank view, then a column with the name, the
 * experience bar and the figures, all on one plate. The texts start empty, so the owner has to
 * call the Refresh methods before the card says anything.
 */
namespace Zeph.Shell.Port;

/// <summary>The player's card on the home screen.</summary>
public sealed class PlayerInfoWidget : Widget
{
    readonly Icon _Moderator;
    readonly Bar _Experience;
    readonly ProfileRankView _RankView;

    public PlayerInfoWidget(IElement parent)
    {
        var plate = parent.Plate(Color.Clear, new Contour(Metrics.IconButtonCorner, RightLean: Metrics.Rake))
            .Sized(400, 76).AsRow(14, new Insets(8, 0, 32, 0)).Named("player");
        // The widget sits on the plate that it has just made, so placing the widget places the
        // whole card.
        plate.Add(this);
        _RankView = new ProfileRankView(plate, 60);
        var lines = plate.Column(5).Grow();
        lines.Object.Get<StackLayout>()!.Along = Align.Center;
        var name = lines.Row(8);
        NicknameText = name.Label("", TextStyle.PanelTitle).Shortened().Grow();
        _Moderator = name.Icon("moderator", 20, Palette.Info).WithHint("Port/Moderator");
        _Experience = lines.Bar(Palette.OfGood("xp")!.Value);
        var figures = lines.Row(8);

        // The whole plate is the button. Its Look paints the plate, which is why the plate itself
        // starts out clear.
        ProfileButton = plate.AsPortButton().WithHint("Port/Profile");
        LevelText = figures.Label("", TextStyle.SmallLabel).Grow();
        // Tabular digits are equally wide, so the figures keep their places as they change.
        ExperienceText = figures.Label("", TextStyle.Small with { Tabular = true }, Palette.TextMid);
    }

    public Button ProfileButton { get; }
    public Text NicknameText { get; }
    public Text LevelText { get; }
    public Text ExperienceText { get; }

    public void RefreshNick(string nickname) => NicknameText.Literal = nickname;

    /// <param name="experience">At the last level, the word for that.</param>
    public void RefreshLevel(int level, string experience, float progress)
    {
        _RankView.SetLevel(level);
        LevelText.Says("Port/Level", level);
        ExperienceText.Value = experience;
        // A share from 0 to 1, not a number of points.
        _Experience.Value = progress;
    }

    public void RefreshModerator(bool isModerator) => _Moderator.Shown(isModerator);
}

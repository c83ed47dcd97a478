using Zeph.Social.Profiles;

namespace Zeph.Shell.Port;

/// <summary>The player's card on the home screen.</summary>
public sealed class PlayerInfoWidget : Widget
{
    Icon _Moderator = null!;
    Bar _Experience = null!;
    ProfileRankView _RankView = null!;

    public required Button ProfileButton { get; init; }
    public required Text NicknameText { get; init; }
    public required Text LevelText { get; init; }
    public required Text ExperienceText { get; init; }

    public static PlayerInfoWidget Build(IElement parent)
    {
        var plate = parent.Plate(Color.Clear, new Contour(Metrics.IconButtonCorner, RightLean: Metrics.Rake))
            .Sized(400, 76).AsRow(14, new Insets(8, 0, 32, 0)).Named("player");
        var rank = ProfileRankView.Build(plate, 60);
        var lines = plate.Column(5).Grow();
        lines.Object.Get<StackLayout>()!.Along = Align.Center;
        var name = lines.Row(8);
        var nickname = name.Label("", TextStyle.PanelTitle).Shortened().Grow();
        var moderator = name.Icon("moderator", 20, Palette.Info).WithHint("Port/Moderator");
        var bar = lines.Bar(Palette.OfGood("xp")!.Value);
        var figures = lines.Row(8);

        return plate.Add(new PlayerInfoWidget
        {
            _Moderator = moderator,
            _Experience = bar,
            _RankView = rank,
            ProfileButton = plate.AsPortButton().WithHint("Port/Profile"),
            NicknameText = nickname,
            LevelText = figures.Label("", TextStyle.SmallLabel).Grow(),
            ExperienceText = figures.Label("", TextStyle.Small with { Tabular = true }, Palette.TextMid),
        });
    }

    public void RefreshNick(string nickname) => NicknameText.Literal = nickname;

    /// <param name="experience">At the last level, the word for that.</param>
    public void RefreshLevel(int level, string experience, float progress)
    {
        _RankView.SetLevel(level);
        LevelText.Says("Port/Level", level);
        ExperienceText.Value = experience;
        _Experience.Value = progress;
    }

    public void RefreshModerator(bool isModerator) => _Moderator.Shown(isModerator);
}

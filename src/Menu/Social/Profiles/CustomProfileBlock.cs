/*
 * Builds a player's card and fills it with the values of a profile. The constructor creates the
 * parts once and Setup sets them anew, so one card can show several players in turn. The short
 * Setup unpacks a profile and calls the long one, which a caller can also use directly to pass its
 * own choice of ship. The moderator row looks after itself: when its countdown ends, ShowModerator
 * runs again and hides it.
 */
using Quill.Toolbox;
using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using Zeph.Online.Backend;
using Zeph.UI.Timers;

namespace Zeph.Social.Profiles;

/// <summary>A player's card: name, level and best ship.</summary>
public sealed class CustomProfileBlock : ScreenWidget
{
    const float MinPictureHeight = 150;

    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly AccountExperienceModule _AccountExperienceModule = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;

    readonly ProfileRankView _RankView;
    readonly Bar _Progress;
    readonly Text _Level, _ShipName;
    readonly TimeTimerController _TimerStatus;

    public CustomProfileBlock(IElement parent)
    {
        parent.Panel().AsColumn(16, 24).Named("profile").Add(this);
        // The dependencies must be there before the rest of the constructor runs, because the
        // ship's picture is made by _Icons.
        Connect();
        Head = this.Row(16);
        _RankView = new ProfileRankView(Head, 72);
        var words = Head.Column(2).Grow();
        Nickname = words.Label("", TextStyle.WindowTitle with { Size = 24 }).Shortened();
        var level = words.Row(8);
        _Level = level.Label("", TextStyle.Row, Palette.TextMid);
        Exp = level.Label("", TextStyle.Small with { Tabular = true }, Palette.TextLow);
        // The palette has to know the good "xp", or reading Value throws and the card isn't built.
        _Progress = this.Bar(Palette.OfGood("xp")!.Value);

        ContainerStatus = this.Row(8);
        ContainerStatus.Icon("moderator", 22, Palette.Info);
        ContainerStatus.Label("", color: Palette.Info).Says(Constants.Profile.ModeratorStatus).Grow();
        var timeLeft = ContainerStatus.Label("", TextStyle.Figure(16));
        _TimerStatus = this.Add(new TimeTimerController { Text = timeLeft });

        ShipSlot = this.Plate(Palette.Ink850, Contour.Card).BlendedTo(Color.Lerp(Palette.Ink850, Palette.Ally, 0.22f))
            .Bordered(Palette.Line.WithAlpha(0.16f)).Grow().RectTransform;
        ShipSlot.Object.Require<LayoutElement>().MinHeight = MinPictureHeight;
        ShipSlot.Plate(Palette.Ally.WithAlpha(0.3f)).Stretch().Blend = Blend.Glow;
        ShipPicture = _Icons.Picture(ShipSlot).Stretch(new Insets(8, 24, 8, 36));
        ShipSlot.Label("", TextStyle.SmallLabel, Palette.TextMid).Says("Profile/Flagship").At(Anchor.TopLeft, 16, 12);
        _ShipName = ShipSlot.Label("", TextStyle.ScreenTitle with { Size = 28 }).At(Anchor.BottomLeft, 16, 10);
    }

    public Text Nickname { get; }
    public Text Exp { get; }

    /// <summary>The row of the name, at whose end a button has room.</summary>
    public RectTransform Head { get; }
    public RectTransform ContainerStatus { get; }
    public RectTransform ShipSlot { get; }
    public ItemPicture ShipPicture { get; }

    /// <summary>
    /// A profile without a featured ship passes null, which hides the ship's slot; one without a
    /// ship configuration passes an empty list.
    /// </summary>
    public void Setup(PlayerProfileData profile) => Setup(
        profile.Nickname, profile.Level, profile.Experience, profile.ModeratorExpireTicks,
        ProfileUtils.FindFeaturedShipStatistics(profile)?.ShipId, profile.ShipConfiguration?.ItemsModelIds ?? []);

    /// <param name="aboard">What the featured ship carries and wears.</param>
    public void Setup(
        string nickname, int level, int experience, long moderatorExpireTicks, string? featuredShipId, IEnumerable<string> aboard)
    {
        Nickname.Literal = nickname;
        _Level.Says("Profile/Level", level);
        _RankView.SetLevel(level);
        ShowExperience(level, experience);
        ShowModerator(moderatorExpireTicks);

        // The name and the picture lie inside the slot, so hiding it also hides what they still
        // show of an earlier player's ship.
        ShipSlot.Shown(featuredShipId is not null);
        ShipPicture.Show(featuredShipId, aboard);
        if (featuredShipId is not null)
            _ShipName.Says(Constants.SharedStringKeys.GetItemNameKey(featuredShipId));
    }

    void ShowExperience(int level, int experience)
    {
        bool isLast = _AccountExperienceModule.CheckIsMaxLevel(level);
        int required = _AccountExperienceModule.GetLevelExperience(level);
        Exp.Says(isLast ? Constants.MenuStringKeys.MaxKey : "Profile/Experience", experience.ToSpacedString(), required.ToSpacedString());
        // On the last level the bar is full and nothing is divided. Otherwise 300 of 1200 gives
        // 0.25; without the cast the division of whole numbers would give 0.
        _Progress.Value = isLast ? 1 : (float)experience / required;
    }

    /// <summary>
    /// Shows the row while the status lasts and starts its countdown. The end of the countdown
    /// calls this again with 0, which lies before any current time and so hides the row.
    /// </summary>
    void ShowModerator(long expireTicks)
    {
        // Both sides are ticks of a DateTime. A status that ends exactly now counts as over.
        bool isModerator = expireTicks > _SharedTime.Now.Ticks;
        ContainerStatus.Shown(isModerator);
        // The countdown of the player shown before must stop even if the new one is no moderator,
        // or its end would hide a row that belongs to someone else.
        _TimerStatus.StopTimer();

        // The ticks come from another player's game, so they may be out of range.
        if (isModerator)
            _TimerStatus.CountDownTo(new DateTime(Math.Min(expireTicks, DateTime.MaxValue.Ticks)), () => ShowModerator(0));
    }
}

/*
 * Lays out the player's own profile and shows what ProfileService hands over on each visit. Build
 * creates the two columns once, with the achievement blocks still empty. ShowAchievements fills
 * those blocks by position, while ShowShips stores the ships and sets the number of rows. The list
 * then has ShowShip fill a row by its index into _Ships, so the ships and the row count must
 * change together.
 */
using TamberLib.Progress.Battles;
using Zeph.Shell;
using Zeph.Shell.Header;

namespace Zeph.Social.Profiles;

public sealed class MainProfileUIState() : UIState(typeof(HeaderPanel), typeof(MainProfilePanel)), IShadedUIState;

/// <summary>The player's own profile: card and achievements on the left, the figures of all ships and of each one on the right.</summary>
public sealed class MainProfilePanel : MenuPanel
{
    const float LeftWidth = 480, RightWidth = 1040;

    /// <summary>
    /// In the order of the enum's values, which ShowAchievements relies on.
    /// </summary>
    readonly List<AchievementStatBlock> _Achievements = [];
    IReadOnlyList<ShipStatistics> _Ships = [];
    Text _NoShips = null!;

    public CustomProfileBlock CustomProfileBlock { get; private set; } = null!;
    public Button RenameButton { get; private set; } = null!;
    public GlobalStatisticBlock MainStats { get; private set; } = null!;
    public VirtualizedList<ShipStatisticBlock> ShipRows { get; private set; } = null!;

    public void ShowShips(IReadOnlyList<ShipStatistics> ships)
    {
        // The ships are stored before the count is set, since a new count can make the list ask
        // for rows, and ShowShip reads them from here.
        _Ships = ships;
        ShipRows.Count = ships.Count;
        // Each visit starts at the top, not where the list was last scrolled to.
        ShipRows.View.Offset = Vector2.Zero;
        _NoShips.Shown(ships.Count == 0);
    }

    public void ShowAchievements(Func<AchievementType, int> countOf)
    {
        // Zip pairs by position. Blocks were made one for each enum value and in the same order,
        // so none is left over.
        foreach (var (block, type) in _Achievements.Zip(Enum.GetValues<AchievementType>()))
            block.Setup(type, countOf(type));
    }

    protected override void Build(RectTransform body)
    {
        OwnTitle(body).Says(Constants.MenuStringKeys.MainProfileKey);
        var page = body.Box("page").Stretch(BelowHeader).AsRow(along: Align.Center, across: Align.Stretch);
        var both = page.Row(24, across: Align.Stretch);
        BuildLeft(both.Column(24).Sized(LeftWidth, 0));

        // In a narrow window the right side shrinks.
        BuildRight(both.Column(24).Sized(RightWidth, 0).Grow());
        page.SizeChanged += Fit;
        // Sets the width once now, without waiting for the first change of size.
        Fit();

        // The full width is 480 + 24 + 1040 = 1544. A page 1920 wide gets 1544, centred; a page
        // 1300 wide gets 1300, which leaves 796 for the right side.
        void Fit() => both.Sized(Math.Min(page.Size.X, LeftWidth + 24 + RightWidth), 0);
    }

    void BuildLeft(RectTransform column)
    {
        CustomProfileBlock = new CustomProfileBlock(column).Grow();
        RenameButton = CustomProfileBlock.Head.IconButton("edit", size: 48).WithHint("Profile/Rename");
        var deeds = column.Panel().AsColumn(20, 24);
        deeds.Label("", TextStyle.PanelTitle).Says("Profile/Achievements");
        // Each chunk fills one line, and the last may be shorter: with a length of 4, ten types
        // would give 4, 4 and 2. The type itself is ignored here, as a block learns it in Setup.
        foreach (var types in Enum.GetValues<AchievementType>().Chunk(AchievementLine.Length))
        {
            var line = new AchievementLine(deeds);
            _Achievements.AddRange(types.Select(_ => new AchievementStatBlock(line)));
        }
    }

    void BuildRight(RectTransform column)
    {
        MainStats = new GlobalStatisticBlock(column);
        var ships = column.Panel().AsColumn(16, new Insets(24, 24, 10, 16)).Grow();
        ships.Label("", TextStyle.PanelTitle).Says("Profile/Ships");
        var list = ships.Scroll().Grow();
        list.Viewport.Stretch(new Insets(0, 0, 14, 0));
        // The list makes row widgets through the first function and has ShowShip fill them.
        ShipRows = list.Rows(ShipStatisticBlock.Height, parent => new ShipStatisticBlock(parent), ShowShip, spacing: 10);
        _NoShips = list.Label("", new TextStyle(18), Palette.TextMid).Says("Profile/NoShips").At(Anchor.Center);
    }

    /// <summary>
    /// A row widget can be used again for another index, so whatever a row shows has to be set
    /// here.
    /// </summary>
    void ShowShip(ShipStatisticBlock block, int index)
    {
        block.ApplyStats(_Ships[index], StatisticBlock.ShipsStats);
        // The id must be present. ProfileService passes only records whose id matched one of the
        // game's ships.
        block.SetupItems(_Ships[index].ShipId!);
    }
}

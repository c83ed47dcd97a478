/*
 * Tests how captions find room on a 1000 by 500 screen without covering panels, one another or the
 * target. Two tests give CaptionRoom.FindPlace fixed rectangles and check the place it returns.
 * The others put Sign widgets on the screen and add them to the CaptionStack; stepping the App
 * then lets the stack place, hide and count them, and the tests read the outcome from the signs.
 * xUnit makes a new instance for each test, so no captions carry over from one to the next.
 */
using Vantor.Interface;
using Zeph.Markers.Status;

namespace Zeph.Tests.Markers;

public sealed class CaptionStackTests : IDisposable
{
    readonly App _App = new();
    readonly RectTransform _Screen = Ui.Root("screen").Sized(1000, 500);

    public void Dispose() => _App.Dispose();

    [Theory]
    [InlineData(0, 0, 0, 50)]
    [InlineData(-300, 0, -300, 80)] // It climbs over another.
    [InlineData(0, 150, 0, 70)] // A panel is above, and it stands below.
    [InlineData(60, 150, 60, 70)]
    [InlineData(320, 150, 309, 200)] // It slides along that edge, away from a panel that reaches in only a little.
    [InlineData(0, 400, null, null)] // A unit behind a panel has none,
    [InlineData(0, 400, 0, 159, true)] // unless it is the target.
    public void A_caption_stands_at_a_free_edge_of_its_unit(float x, float y, int? expectedX, int? expectedY, bool isTarget = false)
    {
        // A Rect is given as left, bottom, width and height. The compass starts at y = 190, so a
        // caption 30 high fits under it at 160 or lower; the chart starts at x = 360, so a caption
        // 100 wide beside it has its center at 310 or less. The casts below cut off the fraction,
        // hence 159 and 309.
        Rect compass = new(-200, 190, 400, 110), chart = new(360, 190, 140, 110), sky = new(-500, 300, 1000, 200);
        var room = new CaptionRoom(new Rect(-500, -500, 1000, 1000), [compass, chart, sky], Margin: 0, Taken: [new(-350, 40, 100, 40)]);
        var unit = new Rect(x - 50, y - 50, 100, 100);
        var place = room.FindPlace(new Rect(x - 50, y + 50, 100, 30), unit, isTarget);
        Assert.Equal((expectedX, expectedY), ((int?)place?.Center.X, (int?)place?.Y));
    }

    [Fact]
    public void Between_two_places_of_equal_cost_a_caption_stays_where_it_is()
    {
        var unit = new Rect(-50, -50, 100, 100);
        var above = new Rect(-50, 50, 100, 30);
        // A place above the obstacle lies near 110, and one below the unit at -50 - 30 = -80.
        Rect higher = above with { Y = 110 }, below = above with { Y = -80 };
        foreach (var current in (Rect[])[higher, below])
        {
            // Climbing over the other caption costs as much as a place below, now a little more and now a little less.
            foreach (float top in (float[])[108, 112])
            {
                var room = new CaptionRoom(new Rect(-500, -500, 1000, 1000), [], Margin: 0, Taken: [new(-500, 60, 1000, top - 60)]);
                // The tolerance lets 108 and 112 both pass for 110. A missing place becomes 0,
                // which is far from either expected height and fails.
                Assert.Equal(current.Y, (room with { CurrentCorner = current.Min }).FindPlace(above, unit)?.Y ?? 0, tolerance: 2.5f);
            }
        }
    }

    [Fact]
    public void Captions_in_one_direction_climb_unless_the_first_of_their_kind_counts_them()
    {
        var ship = Put("ship", 0);
        var near = Put("plane", 5, 100);
        var far = Put("plane", 10, 200);
        var aside = Put("plane", 90, 300);
        Run();
        // The near plane climbs by 20, the height of one caption, to clear the ship's. The far
        // plane is hidden and counted in the near one's sum of 2, while the one at 90 is too far
        // aside to be touched.
        Assert.Equal([(Height: 0, Sum: 1), (Height: 20, Sum: 2), (Height: -1, Sum: 0), (Height: 0, Sum: 1)], Seen(ship, near, far, aside));

        // At 60 the far caption spans 40 to 80. It is now clear of the near one, which ends at 25,
        // but meets the one at 90, which begins at 70, and so counts that one instead.
        far.Transform.LocalPosition = new Vector3(60, 0, 0);
        Run();
        Assert.Equal([(Height: 0, Sum: 1), (Height: 20, Sum: 1), (Height: 0, Sum: 2), (Height: -1, Sum: 0)], Seen(ship, near, far, aside));
    }

    [Fact]
    public void At_the_edge_of_the_view_a_caption_moves_inwards_and_beyond_it_stays_with_its_place()
    {
        // Captions reach 20 to each side and the view ends at 500 on either side. The one at -495
        // would begin at -515 and moves by 15; the one at 490 would end at 510 and moves by -10.
        // The last has its center outside the view and is not moved.
        Sign[] signs = [Put("left", -495), Put("middle", 0), Put("right", 490), Put("beyond", 510)];
        Run();
        Assert.Equal([15, 0, -10, 0], signs.Select(sign => sign.Body.AnchoredPosition.X));
    }

    [Fact]
    public void No_other_caption_hides_the_target()
    {
        Put("ship", 0, frame: new Vector2(60, 40));
        var nearer = Put("ship", 10);
        // The caption begins at y = -30 while the target's frame spans -20 to 20, so it has to
        // rise by 50 to stand on top of the frame.
        nearer.Transform.LocalPosition = new Vector3(10, -30, 0);
        Run();
        Assert.Equal([(Height: 50, Sum: 1)], Seen(nearer));
    }

    [Fact]
    public void On_its_way_aside_no_caption_crosses_the_target()
    {
        Put("ship", 0, frame: new Vector2(60, 40));
        var passing = Put("ship", -200);
        // The place is checked after each single frame, without waiting for it to settle, because
        // a caption that glides to a free place could cross the frame on the way.
        for (int x = -200; x < 200; x += 5)
        {
            passing.Transform.LocalPosition = new Vector3(x, -20, 0);
            _App.Step();
            var corner = passing.Transform.LocalPosition.AsVector2() + passing.Place.Min + passing.Aside;
            Assert.False(new Rect(corner, passing.Place.Size).Overlaps(new Rect(-30, -20, 60, 40)), $"It stands at {corner}.");
        }
    }

    void Run()
    {
        // Captions may take several frames to reach their places, so this runs long enough for
        // them to come to rest before they are read.
        for (int frame = 0; frame < 120; frame++)
            _App.Step();
    }

    /// <param name="frame">The target's; another has none.</param>
    Sign Put(string like, float x, float distance = 0, Vector2 frame = default)
    {
        var sign = _Screen.Box(like).Add(new Sign { Like = like, Distance = distance, Frame = frame });
        sign.Transform.LocalPosition = new Vector3(x, 0, 0);
        CaptionStack.Of(sign)!.Captions.Add(sign);
        return sign;
    }

    /// <summary>How high each caption is, or -1 if it is hidden, and the number that it shows.</summary>
    static IEnumerable<(int Height, int Sum)> Seen(params Sign[] signs) => signs.Select(sign =>
        sign.Body.Object.Active ? (Maths.RoundToInt(sign.Body.AnchoredPosition.Y), sign.Sum) : (-1, 0));

    sealed class Sign : Widget, ICaption
    {
        public required string Like { get; init; }
        public required float Distance { get; init; }
        public required Vector2 Frame { get; init; }
        public int Sum { get; private set; }
        public Vector2 Aside { get; set; }
        public RectTransform Body => field ??= this.Box("body");
        public Rect Place => new(-20, 0, 40, 20);
        /// <summary>
        /// The frame decides the kind: a sign without one ranks as a unit, one with a frame as the
        /// target. Signs of the same kind then differ by distance, as the id is the same for all.
        /// </summary>
        public (CaptionKind Kind, float Distance, uint GameId) Rank =>
            (Frame == default ? CaptionKind.Unit : CaptionKind.Target, Distance, 0);
        public int Amount => 1;
        /// <summary>
        /// Ships never count one another, so their captions have to climb; other signs can speak
        /// for those with the same Like.
        /// </summary>
        public bool CanSpeakFor(ICaption other) => Like != "ship" && other is Sign sign && sign.Like == Like;
        public void ShowSum(int amount) => Sum = amount;
    }
}

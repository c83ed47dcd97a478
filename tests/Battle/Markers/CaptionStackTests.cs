using Vantor.Interface;
using Zeph.Markers.Status;

namespace Zeph.Tests.Markers;

public sealed class CaptionStackTests : IDisposable
{
    readonly App _App = new();
    readonly RectTransform _Screen = Ui.Root("screen").Sized(1000, 500);

    public void Dispose() => _App.Dispose();

    [Theory]
    [InlineData(200, 0, 0)]
    [InlineData(-90, 10, 30)]
    [InlineData(60, 10, 65)]
    [InlineData(-90, 190, 169)]
    [InlineData(120, 190, 109)] // Below the warning another one stands.
    [InlineData(120, 150, 109)] // It climbs over that one, and into the warning.
    public void A_caption_climbs_over_all_that_are_in_its_way_unless_a_warning_would_hide_it(float x, float y, float expected)
    {
        List<Rect> taken = [new(120, 35, 100, 30), new(0, 0, 100, 30), new(120, 140, 100, 45)];
        List<Rect> warnings = [new(-100, 200, 400, 40)];
        Assert.Equal(expected, CaptionStack.FreePlace(new Rect(x, y, 100, 30), taken, warnings).Y);
    }

    [Fact]
    public void What_lies_in_one_direction_climbs_unless_the_first_of_its_like_counts_it()
    {
        var (ship, near, far, aside) = (Put("ship", 0), Put("plane", 5, 100), Put("plane", 10, 200), Put("plane", 90, 300));
        Run();
        Assert.Equal([(0, 1), (20, 2), (-1, 0), (0, 1)], Seen(ship, near, far, aside));

        far.Transform.LocalPosition = new Vector3(60, 0, 0);
        Run();
        Assert.Equal([(0, 1), (20, 1), (0, 2), (-1, 0)], Seen(ship, near, far, aside));
    }

    [Fact]
    public void At_the_edge_of_the_view_a_caption_moves_inwards_and_beyond_it_stays_with_its_place()
    {
        Sign[] signs = [Put("left", -495), Put("middle", 0), Put("right", 490), Put("beyond", 510)];
        Run();
        Assert.Equal([15, 0, -10, 0], signs.Select(sign => sign.Body.AnchoredPosition.X));
    }

    void Run()
    {
        for (int frame = 0; frame < 120; frame++)
            _App.Step();
    }

    Sign Put(string like, float x, float distance = 0)
    {
        var sign = _Screen.Box(like).Add(new Sign { Like = like, Distance = distance });
        sign.Transform.LocalPosition = new Vector3(x, 0, 0);
        CaptionStack.Of(sign)!.Captions.Add(sign);
        return sign;
    }

    /// <summary>How high each stands, or -1 if it is hidden, and what it says.</summary>
    static IEnumerable<(int Height, int Sum)> Seen(params Sign[] signs) => signs.Select(sign =>
        sign.Body.Object.Active ? (Maths.RoundToInt(sign.Body.AnchoredPosition.Y), sign.Sum) : (-1, 0));

    sealed class Sign : Widget, ICaption
    {
        public required string Like { get; init; }
        public required float Distance { get; init; }
        public int Sum { get; private set; }
        public RectTransform Body => field ??= this.Box("body");
        public Rect Place => new(-20, 0, 40, 20);
        public (CaptionKind Kind, float Distance, uint GameId) Rank => (CaptionKind.Unit, Distance, 0);
        public int Amount => 1;
        public bool CanSpeakFor(ICaption other) => Like != "ship" && other is Sign sign && sign.Like == Like;
        public void ShowSum(int amount) => Sum = amount;
    }
}

/*
 * Checks that a language read from the right does not mirror things tied to a place. The hand is
 * held to the same bounds in both directions of reading, while the ships' cards are compared with
 * their own order before the change. Frames pass after the locale is set, so that the layout has
 * turned before anything is measured.
 */
using Quill.Localization;
using Zeph.FirstShip;
using Zeph.Profile.Tutorials;
using Zeph.Startup;

namespace Zeph.Tests.Languages;

/// <summary>
/// In a language that is read from the right, anything that belongs to a place on the screen or in the scene stays there.
/// </summary>
public class MirroredScreenTests
{
    const string FromTheLeft = "en_US", FromTheRight = "ar_SA";

    [Theory]
    [InlineData(FromTheLeft)]
    [InlineData(FromTheRight)]
    public void A_hand_points_at_its_place_and_slides_the_way_it_is_told(string locale)
    {
        using var game = new BootedGame();
        LocalizationService.Current.CurrentLocale = locale;
        game.App.Step();
        var place = new Vector3(800, 500, 0);
        var slide = (MovingHandHint)game.Get<GestureHintManager>().ShowGesture(GestureTemplates.MovingHand, place);
        slide.Initialize(game.Get<GestureHintManager>().Transform);
        slide.UpdateTarget(new Vector2(1, 0));

        game.Wait(0.8);

        // The target lies to the right, so the hand must be 20 to 130 to the right of its start
        // after 0.8 seconds. A mirrored slide would give a negative number.
        float moved = slide.Hand.Transform.Position.X - slide.Transform.Position.X;
        Assert.InRange(moved, 20, 130);
        var picture = slide.Hand.RectTransform.WorldRect;
        // The picture hangs to the right of the point it marks, by no more than its own width.
        // Mirrored, its centre would lie to the left and the difference would be negative.
        Assert.InRange(picture.Center.X - slide.Hand.Transform.Position.X, 1, picture.Size.X);
    }

    [Fact]
    public void The_first_ships_cards_stand_below_their_ships()
    {
        using var game = new BootedGame(new StartOptions(FirstContext.FirstShip));
        game.Settle();
        var before = Order();

        LocalizationService.Current.CurrentLocale = FromTheRight;
        game.App.Step(3);

        // A mirrored row would come back reversed: A, B, C would be read as C, B, A.
        Assert.Equal(before, Order());

        List<string> Order() =>
            [.. game.Get<StartShipsListPanelService>().Cards.OrderBy(card => card.RectTransform.WorldRect.X).Select(card => card.Object.Name)];
    }
}

using System.Collections;

namespace Zeph.Shell;

static class Scrolling
{
    /// <summary>Scrolls a card into view once it has its place, which a new card gets only with the next layout.</summary>
    /// <param name="atOnce">For a screen that has just opened: the card then stands in the middle, between its neighbours.</param>
    public static void RevealSoon(this ScrollView list, IElement card, bool atOnce = false)
    {
        if (list.IsRunning)
            list.Start(Reveal());

        IEnumerator Reveal()
        {
            yield return Wait.NextFrame;
            list.Reveal(card.RectTransform, atOnce);
            if (!atOnce)
                yield break;
            float middle = list.Content.ToLocal(card.RectTransform.WorldRect).Center.X - list.Content.Rect.X;
            list.Offset = list.Offset with { X = middle - list.Viewport.Size.X / 2 };
        }
    }
}

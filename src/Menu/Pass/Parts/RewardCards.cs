/*
 * Shows a list of items as cards borrowed from a card service, and rebuilds them only when the
 * list differs from the last one shown. The mark is handled apart from that, so a claim can change
 * it on the existing cards.
 */
using Zeph.Cards;

namespace Zeph.Pass.Parts;

/// <summary>A row of item cards that all have one height.</summary>
public sealed class RewardCards : PassWidget
{
    const float Gap = 8;

    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;

    readonly List<ItemCardView> _Cards = [];
    readonly float _Height;
    IReadOnlyList<(string ItemId, int Count)> _Items = [];

    public RewardCards(IElement parent, float height) : base(parent)
    {
        _Height = height;
        this.AsRow(Gap);
    }

    public IReadOnlyList<ItemCardView> Cards => _Cards;

    public void Show(IReadOnlyList<(string ItemId, int Count)> items, CardMark mark = CardMark.None)
    {
        if (!items.SequenceEqual(_Items))
        {
            // The list is kept by reference for the next comparison, so callers should pass a new
            // list, not alter this one.
            _Items = items;
            _ItemCardViewService.PushAll(_Cards);
            foreach (var (itemId, count) in items)
                _Cards.Add(_ItemCardViewService.Pop(itemId, this, count: count).WithHeight(_Height));
        }

        foreach (var card in _Cards.Where(card => card.Mark != mark))
            card.Mark = mark;
    }
}

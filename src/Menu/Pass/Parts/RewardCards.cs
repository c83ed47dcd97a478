using Zeph.Cards;

namespace Zeph.Pass.Parts;

/// <summary>A row of item cards that all have one height.</summary>
public sealed class RewardCards : PassWidget
{
    const float Gap = 8;

    [Dependency] readonly ItemCardViewService _CardService = null!;

    readonly List<ItemCardView> _Cards = [];
    IReadOnlyList<(string ItemId, int Count)> _Items = [];
    float _Height;

    public IReadOnlyList<ItemCardView> Cards => _Cards;

    public static RewardCards Build(IElement parent, float height) => new RewardCards(parent).With(row => row._Height = height);

    public void Show(IReadOnlyList<(string ItemId, int Count)> items, CardMark mark = CardMark.None)
    {
        if (!items.SequenceEqual(_Items))
        {
            _Items = items;
            _CardService.PushAll(_Cards);
            foreach (var (itemId, count) in items)
                _Cards.Add(_CardService.Pop(itemId, this, count: count).WithHeight(_Height));
        }

        foreach (var card in _Cards.Where(card => card.Mark != mark))
            card.Mark = mark;
    }

    protected override void Build() => this.AsRow(Gap);
}

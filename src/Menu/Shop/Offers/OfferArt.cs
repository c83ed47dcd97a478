using Zeph.Cards;
using Zeph.Events;

namespace Zeph.Shop;

/// <summary>The picture of an offer, made from what is in it: the first thing large, in the light of its colour.</summary>
public sealed class OfferArt : ScreenWidget
{
    /// <summary>Width by height, so that on a wide card the goods stay together.</summary>
    const float StageRatio = 2.3f;

    /// <summary>Where one, two or three things stand, as shares of the stage. The first is in front, and so the last to be built.</summary>
    static readonly Rect[][] _Places =
    [
        [new(0, 0, 1, 1)],
        [new(0.08f, 0, 0.52f, 1), new(0.5f, 0.12f, 0.42f, 0.8f)],
        [new(0.24f, 0, 0.52f, 1), new(0, 0.22f, 0.38f, 0.72f), new(0.62f, 0.22f, 0.38f, 0.72f)],
    ];

    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;

    readonly List<ItemPicture> _Pictures = [];
    readonly Shape _Back, _Glow;
    readonly Sunburst _Rays;
    readonly RectTransform _Light;

    public OfferArt(IElement parent, Contour contour)
    {
        _Back = parent.Plate(Palette.Ink850, contour).Stretch().Shadowed(Shadow.Panel).Named("art");
        _Back.Add(this);
        Connect();

        // The light ends short of the edges, since a mask cannot follow the cut corner.
        var inside = _Back.Box("inside").Stretch(4).Add(new Mask { Softness = new Vector2(48) });
        _Light = inside.Box("light").Sized(1000, 700);
        _Rays = _Light.Box("rays").Sized(1100).Add(new Sunburst { HasSparks = false });
        _Glow = _Light.Plate(Color.Clear).Stretch().With(glow => glow.Blend = Blend.Glow);
        Stage = _Back.Box("stage").Stretch();

        var group = Stage.Box("goods").Add(new AspectFitter { Ratio = StageRatio, Mode = AspectMode.FitInParent });
        foreach (var _ in _Places)
            _Pictures.Insert(0, _Icons.Picture(group).Stretch());
    }

    /// <summary>The part of the picture in which the goods stand. The owner of the picture places it.</summary>
    public RectTransform Stage { get; }

    public void Show(Offer offer)
    {
        var goods = offer.Goods.ConvertAll(line => line.ItemId);
        int shown = goods.TrueForAll(id => GameIcons.OfGoods(id) is not null) ? Math.Min(goods.Count, _Places.Length) : 1;
        foreach (var (index, picture) in _Pictures.Index())
        {
            var place = _Places[shown - 1].ElementAtOrDefault(index);
            picture.RectTransform.AnchorMin = place.Min;
            picture.RectTransform.AnchorMax = place.Max;
            picture.Show(index < shown ? Heaps.LargestOf(goods[index]) : null, goods);
        }

        var light = _ItemCardViewService.TintOf(offer.Pack.MainItem.ItemId);
        _Back.Color = Color.Lerp(Palette.Ink850, light, 0.26f);
        _Back.BlendedTo(Color.Lerp(Palette.Ink900, light, 0.06f)).Bordered(light.WithAlpha(0.7f), 1.5f);
        _Glow.Color = light.WithAlpha(0.45f);
        _Rays.Color = light.WithAlpha(0.16f);
    }

    protected override void OnFrame()
    {
        _Rays.Seconds += FrameSeconds;
        _Light.AnchoredPosition = RectTransform.ToLocal(Stage.WorldRect.Center) - RectTransform.Rect.Center;
    }
}

using Vantor.Interface;
using VantorDI;
using Zeph.Events;
using Zeph.UI;

namespace Zeph.Shop;

/// <summary>The picture of an offer, made from what is in it: the first thing large, in the light of its colour.</summary>
public sealed class OfferArt : Widget
{
    /// <summary>Where up to three heaps of goods stand, as shares of the stage: the first in front, and so the last to be built.</summary>
    static readonly Rect[] _Places = [new(0.2f, 0, 0.6f, 0.95f), new(0, 0.3f, 0.4f, 0.6f), new(0.6f, 0.3f, 0.4f, 0.6f)];

    readonly List<ItemPicture> _Pictures = [];
    Shape _Back = null!, _Glow = null!;
    Sunburst _Rays = null!;
    RectTransform _Light = null!;

    /// <summary>The part of it in which the goods stand; its owner places it.</summary>
    public RectTransform Stage { get; private set; } = null!;

    public static OfferArt Build(IElement parent, Contour contour)
    {
        var back = parent.Plate(Palette.Ink850, contour).Stretch().Shadowed(Shadow.Panel).Named("art");
        var art = back.Add(new OfferArt { _Back = back });

        // The light ends short of the edges, since a mask cannot follow the cut corner.
        var inside = back.Box("inside").Stretch(4).Add(new Mask { Softness = new Vector2(48) });
        var lit = art._Light = inside.Box("light").Sized(1000, 700);
        art._Rays = lit.Box("rays").Sized(1100).Add(new Sunburst { HasSparks = false });
        art._Glow = lit.Plate(Color.Clear).Stretch().With(glow => glow.Blend = Blend.Glow);
        art.Stage = back.Box("stage").Stretch();

        var icons = ContainerHolder.Container.Require<UIIconsProviderService>();
        foreach (var _ in _Places)
            art._Pictures.Insert(0, icons.Picture(art.Stage).Stretch());
        return art;
    }

    public void Show(Offer offer)
    {
        var goods = offer.Goods.ConvertAll(line => line.ItemId);
        bool isHeaps = goods.TrueForAll(ItemLight.IsGoods);
        foreach (var (index, picture) in _Pictures.Index())
        {
            var place = isHeaps ? _Places[index] : new Rect(0, 0, 1, 1);
            picture.RectTransform.AnchorMin = place.Min;
            picture.RectTransform.AnchorMax = place.Max;
            picture.Show(isHeaps || index == 0 ? goods.ElementAtOrDefault(index) : null);
        }

        var light = ItemLight.Of(offer.Pack.MainItem.ItemId);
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

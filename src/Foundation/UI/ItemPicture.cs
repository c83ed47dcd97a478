using Quill.Rendering.Previews;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Rendering.Previews;

namespace Zeph.UI;

/// <summary>
/// The picture of an item, fitted into its rectangle. The item's icon is shown until the picture is ready, and for items without one.
/// </summary>
public sealed class ItemPicture : Widget
{
    const float FadeSeconds = 0.18f;

    /// <summary>A picture from disk is ready before this time, and a placeholder would only flicker.</summary>
    const float StandInDelay = 0.15f;

    readonly PreviewService _Previews;
    readonly Icon _StandIn;
    readonly Image _Image;
    ItemDescriptor? _Wanted;
    float _Waited;
    float _Opacity;

    internal ItemPicture(IElement parent, PreviewService previews)
    {
        _Previews = previews;
        Enabled = false;
        parent.Box("picture").Add(this);
        _StandIn = this.Icon("help").Stretch().Shown(false);
        _StandIn.RectTransform.AnchorMin = new Vector2(0.2f);
        _StandIn.RectTransform.AnchorMax = new Vector2(0.8f);
        _Image = this.Image(null).Stretch().Shown(false);
        _Image.KeepsProportions = true;
    }

    /// <summary>The template or main item id; null while it shows nothing.</summary>
    public string? ItemId { get; private set; }

    public Texture? Texture => _Image.Texture;

    /// <summary>Whether the picture still has to be loaded or rendered.</summary>
    public bool IsAwaited { get; private set; }

    bool IsInSight =>
        Object.ActiveInHierarchy && RectTransform.Canvas?.RectTransform.WorldRect.Contains(RectTransform.WorldRect.Center) == true;

    /// <param name="itemId">The id of a template, or of a pack of money or keys.</param>
    /// <param name="delivery">The items that come with it. If they include a camouflage, a ship is shown with it.</param>
    public ItemPicture Show(string? itemId, IEnumerable<string>? delivery = null)
    {
        ItemId = itemId;
        var wanted = itemId is null ? null : Describe(itemId, delivery ?? []);
        if (wanted == _Wanted)
            return this;

        _Wanted = wanted;
        _Image.Shown(false).Texture = null;
        _StandIn.Shown(itemId is not null).IconName = wanted is null ? null : GameIcons.OfItem(wanted.ItemId);
        _Waited = 0;
        _Opacity = 0;
        Enabled = wanted is not null;
        IsAwaited = false;
        if (wanted is not null)
            Request(wanted);
        return this;
    }

    protected override void OnFrame()
    {
        _Waited += FrameSeconds;
        if (Texture is not null)
            _Opacity = Maths.MoveTowards(_Opacity, 1, FrameSeconds / FadeSeconds);
        Paint();
    }

    static ItemDescriptor Describe(string id, IEnumerable<string> delivery)
    {
        if (ValuableLooks.Shipped.HeapOf(id) is { } heap)
            return heap;

        var item = ItemCatalogue.Shipped.Find(id);
        var camouflage = item is ShipItem ? ItemModels.CamouflageAmong(delivery) : null;
        return new ItemDescriptor(item?.MainItemId ?? id, Camouflage: camouflage?.Id);
    }

    void Request(ItemDescriptor wanted)
    {
        bool atOnce = true;
        IsAwaited = true;
        _Previews.RequestItemPreview(wanted, Receive, () => !IsDestroyed && wanted == _Wanted && IsInSight);
        atOnce = false;
        Paint();

        void Receive(Texture? texture)
        {
            if (IsDestroyed || wanted != _Wanted)
                return;
            IsAwaited = false;
            _Image.Shown(texture is not null).Texture = texture;
            _Opacity = atOnce && texture is not null ? 1 : 0;
            if (texture is null)
                _Waited = StandInDelay + FadeSeconds;
            Enabled = true;
            Paint();
        }
    }

    /// <summary>Runs every frame only while something is fading.</summary>
    void Paint()
    {
        float standIn = Maths.Clamp01((_Waited - StandInDelay) / FadeSeconds);
        _StandIn.Shown(_Opacity < 1).Color = (Palette.OfGood(_StandIn.IconName!) ?? Palette.TextMid).WithAlpha(standIn * (1 - _Opacity));
        _Image.Color = Color.White.WithAlpha(_Opacity);
        if (Texture is null ? standIn >= 1 : _Opacity >= 1)
            Enabled = false;
    }
}

using Quill.Rendering.Previews;
using Vantor.Drawing;
using Vantor.Interface;
using VantorDI;
using Zeph.Items;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Models.Studio;
using Zeph.Rendering.Previews;
using Zeph.UI;

namespace Zeph.Tests.Hangar;

/// <summary>With scenery but no window the studio does everything but draw, so its pictures are blank and of the right size.</summary>
public sealed class PreviewTests : IDisposable
{
    const string Gun = "weapon_cannon_m_hesker", Mine = "weapon_mine_s_urchel";

    readonly App _App = new(new AppOptions { HasScenery = true });
    readonly CountingConstructor _Constructor = new();

    public void Dispose() => _App.Dispose();

    [Fact]
    public void A_picture_is_rendered_once_and_then_comes_from_memory_or_from_disk()
    {
        var previews = Start();
        List<Texture?> pictures = [];
        previews.RequestItemPreview(new ItemDescriptor(Gun), pictures.Add);
        previews.RequestItemPreview(new ItemDescriptor(Gun), pictures.Add);
        Finish(previews);
        previews.RequestItemPreview(new ItemDescriptor(Gun), pictures.Add);

        Assert.Equal([pictures[0]!, pictures[0], pictures[0]], pictures);
        Assert.Equal((pictures[0]!.Width, pictures[0]!.Height), Get(Start(), Gun) is { } stored ? (stored.Width, stored.Height) : default);
        Assert.Equal(1, _Constructor.Count);
    }

    [Fact]
    public void A_damaged_file_and_a_new_version_are_rendered_again()
    {
        var first = Start();
        Get(first, Gun);
        File.WriteAllText(first.Files.PathOf(Gun), "no picture");
        Assert.NotNull(Get(Start(), Gun));
        Assert.NotNull(Get(Start(version: 2), Gun));

        Assert.Equal(3, _Constructor.Count);
        Assert.False(File.Exists(first.Files.PathOf(Gun)));
        Assert.Equal(Path.GetDirectoryName(first.Files.PathOf(Gun)), Path.GetDirectoryName(Path.GetFullPath(first.Files.PathOf("../a/b"))));
    }

    /// <summary>Wherever the file is: designers change the game's own file, and a server's file replaces it.</summary>
    [Fact]
    public void A_ship_is_rendered_again_exactly_when_the_file_of_her_looks_has_changed()
    {
        const string Ship = "pawn_ship_destroyer_tarrick", Looks = $"{ShipLook.Folder}/{Ship}";
        using var copy = new ContentCopy();
        Get(Start(), Ship);
        Resources.AddOverlay(copy.Files.Root);
        Get(Start(), Ship);
        Assert.Equal(1, _Constructor.Count);

        copy.With(Looks, copy.Files.ReadText(Looks + ContentFiles.DataEnding).Replace("\"pennant\": ", "\"pennant\": 2"));
        Get(Start(), Ship);
        Assert.Equal(2, _Constructor.Count);
    }

    [Fact]
    public void A_picture_that_fails_does_not_hold_up_the_next()
    {
        using var log = new StrictLog();
        var previews = Start();
        List<Texture?> pictures = [];
        previews.RequestItemPreview(new TextMeshDescriptor("nobody builds this"), pictures.Add);

        Assert.NotNull(Get(previews, Gun));
        Assert.Equal([null], pictures);
        Assert.Contains("not registered", Assert.Single(log.Errors).ToString());
    }

    [Fact]
    public void A_picture_that_was_given_another_item_meanwhile_does_not_show_the_first()
    {
        var previews = Start();
        var icons = IconsWith(previews);
        var mine = Get(previews, Mine);

        var picture = icons.Picture(Ui.Screen("Pictures")).Show(Gun).Show(Mine);
        Finish(previews);

        Assert.Same(mine, picture.Texture);
        Assert.Null(picture.Show("ability_smoke_1").Texture);
    }

    [Fact]
    public void A_ship_is_pictured_in_the_camouflage_that_comes_with_her()
    {
        const string Ship = "pawn_ship_submarine_noctaline";
        var previews = Start();
        var icons = IconsWith(previews);
        var screen = Ui.Screen("Pictures");
        icons.Picture(screen).Show(Ship, [Ship, "currency_upgrade", "camo_night_lattice"]);
        icons.Picture(screen).Show(Ship, [Ship, "currency_upgrade"]);
        Finish(previews);

        Assert.Equal((2, 1), (_Constructor.Count, _Constructor.PaintedCount));
    }

    [Fact]
    public void Pictures_in_sight_are_rendered_before_those_beyond_the_edge()
    {
        var previews = Start(renderAll: true);
        var icons = IconsWith(previews);
        var screen = Ui.Screen("Pictures");
        previews.RequestItemPreview(new ItemDescriptor("ability_smoke_1"), _ => { });
        var beyond = icons.Picture(screen).Sized(100).At(Anchor.Center, 5000).Show(Gun);
        var seen = icons.Picture(screen).Sized(100).At(Anchor.Center).Show(Mine);

        Assert.True(_App.RunUntil(() => seen.Texture is not null));
        Assert.Null(beyond.Texture);
        Finish(previews);
        Assert.NotNull(beyond.Texture);
    }

    [Fact]
    public void Every_item_has_a_model_that_the_frame_just_holds()
    {
        var config = Resources.Require<PreviewConfig>("Config/PreviewConfig");
        var items = ItemCatalogue.Shipped.Items.DistinctBy(item => item.MainItemId);
        Assert.All(items, item =>
        {
            var setup = new PreviewRenderSetup(new SceneObject("Studio") { Active = false });
            _Constructor.Construct(new ItemDescriptor(item.MainItemId), setup);
            var corners = new Showpiece(setup.ItemHost).Make();
            var framing = PreviewFraming.Around(corners, setup, config);
            var seen = corners.FindAll(setup.CloseUp ?? (_ => true))
                .Select(corner => Vector4.Transform(corner, framing.ViewProjection)).Select(point => Vector4.Abs(point / point.W));
            var reach = seen.Aggregate(Vector4.Max);
            Assert.True(reach is { X: > 0.8f and < 1, Y: > 0.8f and < 1, Z: < 1 }, $"{item.Id} reaches {reach}");
        });
    }

    static UIIconsProviderService IconsWith(PreviewService previews)
    {
        var icons = new UIIconsProviderService();
        new Container().RegisterInstance(previews).Inject(icons);
        return icons;
    }

    PreviewService Start(int version = 1, bool renderAll = false)
    {
        var processor = new PreviewRenderProcessor();
        var previews = new PreviewService();
        var config = new PreviewConfig { Version = version, DebugPreviewRender = renderAll };
        var container = new Container().RegisterInstance(config).RegisterInstance(processor);
        container.Inject(processor);
        container.Inject(previews);
        processor.RegisterItemConstructor(_Constructor);
        return previews;
    }

    Texture? Get(PreviewService previews, string itemId)
    {
        Texture? picture = null;
        previews.RequestItemPreview(new ItemDescriptor(itemId), texture => picture = texture);
        Finish(previews);
        return picture;
    }

    void Finish(PreviewService previews) => Assert.True(_App.RunUntil(() => !previews.IsBusy && !_App.Workers.IsBusy));

    sealed class CountingConstructor : IPreviewConstructor<ItemDescriptor>
    {
        public int Count { get; private set; }
        public int PaintedCount { get; private set; }

        public void Construct(ItemDescriptor descriptor, PreviewRenderSetup setup)
        {
            Count++;
            new ItemPreviewConstructor().Construct(descriptor, setup);
            if (setup.ItemHost.Find<ModelView>(Scope.Descendants) is { Camouflage: not null })
                PaintedCount++;
        }
    }
}

using Quill.Net;
using Zeph.Bundles;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models;

namespace Zeph.Presentation;

/// <summary>Gives a pawn's view its model. A plain body stands in for the model until it is fetched and built.</summary>
public class HighResView : ViewPart
{
    [Dependency] readonly AssetBundleResourcesService? _AssetBundleResourcesService;

    IDisposable? _Request;
    SceneObject? _StandIn;
    bool _IsAwaited;

    public required PawnItem Item { get; init; }

    /// <summary>Where the model is shown.</summary>
    public ModelView? Model { get; set; }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        if (Model is null)
            return;

        // The request is counted first, because a model that is already there completes it at once.
        _IsAwaited = true;
        _SignalBus.FireSignal(new HighResViewRequestSignal());
        if (_AssetBundleResourcesService is null)
            OnComplete();
        else
            _Request = _AssetBundleResourcesService.GetAssetBundle(
                BundleBuilder.ModelOf(Item.MainItemId), CachingPriority.Medium, OnComplete);
        if (App.HasScenery && Model.Shown is null)
            ShowStandIn(Model);
    }

    public override void CleanUpView(World world, Entity entity)
    {
        // The count of pending models need not wait for one that nobody wants any more.
        _Request?.Dispose();
        if (_IsAwaited)
            Announce();
        base.CleanUpView(world, entity);
    }

    void OnComplete()
    {
        var model = ItemModels.Of(Item);
        if (App.HasScenery && !model.IsValueCreated)
        {
            Model!.Load(() => model.Value, Announce);
            return;
        }

        if (App.HasScenery)
            Model!.Show(model.Value);
        Announce();
    }

    protected virtual void Announce()
    {
        _IsAwaited = false;
        _StandIn?.Destroy();
        _SignalBus.FireSignal(new HighResViewInitializedSignal(Owner));
    }

    void ShowStandIn(ModelView model)
    {
        _StandIn = new SceneObject(Item.MainItemId + "_model_low_res", model.Object) { Layer = model.Object.Layer };
        _StandIn.Add(new ModelView { Source = () => ItemModels.StandInFor(Item), Opacity = model.Opacity });
    }
}

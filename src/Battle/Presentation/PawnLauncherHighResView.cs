using Zeph.Models;

namespace Zeph.Presentation;

/// <summary>
/// Gives the units that wait on a ship's deck their model, if there are any. The same model is then ready when they launch.
/// </summary>
public sealed class PawnLauncherHighResView : HighResView
{
    List<ModelView> _Parked = [];

    /// <remarks>The mount is built again for each entity, so its models are known only now.</remarks>
    public override void InitializeView(World world, Entity entity)
    {
        _Parked = Object.FindAll<ModelView>(Scope.Descendants, inactiveToo: true).FindAll(model => model.OnDemand);
        Model = _Parked.FirstOrDefault();
        base.InitializeView(world, entity);
    }

    protected override void Announce()
    {
        if (Model?.Shown is { } model)
        {
            foreach (var unit in _Parked.Skip(1))
                unit.Show(model);
        }

        base.Announce();
    }
}

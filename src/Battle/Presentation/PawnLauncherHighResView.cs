using Vantor.Entities;
using Zeph.Models;

namespace Zeph.Presentation;

/// <summary>The same for the unit that waits on a ship's deck, if one does. Its model is there when it starts.</summary>
public sealed class PawnLauncherHighResView : HighResView
{
    /// <remarks>The mount is built anew for each entity, so its model is known only now.</remarks>
    public override void InitializeView(World world, Entity entity)
    {
        Model = Object.FindAll<ModelView>(Scope.Descendants, inactiveToo: true).Find(model => model.OnDemand);
        base.InitializeView(world, entity);
    }
}

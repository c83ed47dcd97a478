using Zeph.Core;
using Zeph.Models;

namespace Zeph.Presentation.Ships;

/// <summary>Paints a ship's number in this battle on her hull, and on the boats that she has put to sea.</summary>
public sealed class PennantView : ViewPart
{
    public required ModelView Model;

    [Dependency] readonly PennantService? _PennantService;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        Model.Pennant = world.TryGet(entity, out GameEntityId id) && _PennantService is { } pennants ? pennants.PennantOf(id.Id) : 0;
    }
}

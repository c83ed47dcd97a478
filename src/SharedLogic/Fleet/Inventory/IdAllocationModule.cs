using System.Globalization;

namespace TamberLib.Fleet.Inventory;

/// <summary>Hands out the ids of item instances; a profile never sees one twice.</summary>
public sealed class IdAllocationModule(ISharedLogic logic) : SharedLogicModule<IdAllocationModuleState>(logic)
{
    public override int MakeDefaultStatePriority => 100;

    public string AllocateId() => (State.LastAllocatedId++).ToString(CultureInfo.InvariantCulture);
}

using Vantor.Entities;

namespace Zeph.Signals;

/// <summary>The bones of a pawn's model are ready for the views of its weapons.</summary>
public readonly record struct RegisterBonesSignal(uint GameId);

/// <summary>A ship has been given a camouflage.</summary>
public readonly record struct RefreshCamouflageSignal(uint ShipId);

/// <summary>A view has asked for its detailed model.</summary>
public readonly record struct HighResViewRequestSignal;

/// <summary>The detailed model is now under the view of this entity.</summary>
public readonly record struct HighResViewInitializedSignal(Entity Entity);

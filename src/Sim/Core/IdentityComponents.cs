using Quill.Protocol;

namespace Zeph.Core;

/// <summary>The network id of a pawn, squadron, weapon or projectile; 0 in templates.</summary>
public struct GameEntityId : IKeyed
{
    public uint Id;

    readonly uint IKeyed.Key => Id;
}

/// <summary>The team, 0 or 1.</summary>
public struct TeamData : IComponent
{
    public byte TeamID;

    /// <summary>The team of things that belong to nobody, such as landing zones.</summary>
    public const byte NoTeam = 228;
}

/// <summary>The entity that this one belongs to: a weapon's group, a group's pawn, an aircraft's squadron.</summary>
public struct OwnerData : IComponent, IEnableable
{
    public Entity Entity;
}

/// <summary>The pawn and the weapon that fired a projectile.</summary>
public struct SourceData : IComponent
{
    public Entity Source;
    public Entity WeaponSource;
}

/// <summary>An entity that a system remembers.</summary>
public struct ReferenceEntityData : IComponent
{
    public Entity Reference;
}

/// <summary>The long and the short id of a player.</summary>
public struct IdData : IComponent
{
    public string PlayerId;
    public byte ShortPlayerId;
}

/// <summary>Marks the one entity that stands for a player.</summary>
public struct PlayerInfo : IComponent;

/// <summary>One pawn in a player's list.</summary>
public struct PlayerPawnElement : IBufferElement
{
    public uint GameId;
    public PawnType PawnType;
    public bool Spawned;
    public bool Destroyed;
}

/// <summary>Singleton: who plays on this machine.</summary>
public struct LocalPlayerData : IComponent
{
    public byte ShortPlayerId;
    public byte Team;
}

/// <summary>The item that a pawn, weapon or ability was made from.</summary>
public struct ItemIdData : IComponent
{
    public string ItemId;
}

/// <summary>The item whose picture stands for a weapon on its button.</summary>
public struct SpriteData : IComponent
{
    public string ItemId;
}

/// <summary>Asks the projectile simulation for debug drawing.</summary>
public struct DebugTag : IComponent;

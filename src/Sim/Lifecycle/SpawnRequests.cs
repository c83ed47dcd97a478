using Quill.Protocol;

namespace Zeph.Lifecycle;

/// <summary>Request: make one pawn with all that it carries.</summary>
public sealed class SpawnIntention : IComponent
{
    public required string ItemId;
    public int MergeTier;
    public Vector3 SpawnPosition;
    public Quaternion SpawnRotation = Quaternion.Identity;
    public bool IsLocalPlayer;
    public byte TeamId;
    public string PlayerID = "";
    public byte ShortPlayerId;
    public uint GameId;
    public List<SocketSpawnData> EquippedSockets = [];
    public List<AbilitySpawnData> EquippedAbilities = [];

    /// <summary>Whether the pawn begins with the linear velocity, and not at rest.</summary>
    public bool ApplyStartVelocities;

    public Vector3 Linear;

    /// <summary>Has no effect: every pawn starts without turning.</summary>
    public Vector3 Angular;
}

/// <summary>The contents of one socket.</summary>
/// <param name="OverrideItemId">An item whose model is shown in place of the fitted one's.</param>
/// <param name="SpriteItemId">The item whose picture is on the button.</param>
public sealed record SocketSpawnData(
    uint GameId, int SocketId, int GroupId, string SourceItemId, int MergeTier, string? OverrideItemId, string? SpriteItemId,
    EquippedSocketType SocketType)
{
    /// <summary>The id of the weapon itself, or of the unit's launcher.</summary>
    public string ItemId => SpawnUtils.GetSpecifiedItemName(SourceItemId, SocketType);
}

/// <summary>One fitted ability.</summary>
public sealed record AbilitySpawnData(uint GameId, int SocketId, int GroupId, string ItemId);

/// <summary>Request: make the weapons and launchers of a pawn that exists.</summary>
public sealed class SpawnWeaponIntention : IComponent
{
    public uint PawnGameId;
    public Entity PawnEntity;
    public bool IsLocalPlayer;
    public byte ShortPlayerId;
    public List<SocketSpawnData> EquippedSockets = [];
}

/// <summary>Request: make the abilities of a pawn that exists.</summary>
public sealed class SpawnAbilityIntention : IComponent
{
    public uint PawnGameId;
    public Entity PawnEntity;
    public bool IsLocalPlayer;
    public byte ShortPlayerId;
    public List<AbilitySpawnData> EquippedAbilities = [];
}

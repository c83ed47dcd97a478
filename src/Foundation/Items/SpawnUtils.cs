using System.Diagnostics.CodeAnalysis;
using Quill.Protocol;

namespace Zeph.Items;

/// <summary>A unit in a socket is represented by its launcher, which has its own id.</summary>
public static class SpawnUtils
{
    /// <summary>The id under which an item is made in a socket of the given type.</summary>
    [return: NotNullIfNotNull(nameof(itemId))]
    public static string? GetSpecifiedItemName(string? itemId, EquippedSocketType socketType) => socketType switch
    {
        _ when string.IsNullOrEmpty(itemId) => itemId,
        EquippedSocketType.Vehicle => "pawn-launcher_" + itemId,
        EquippedSocketType.StraightLanding => "landing-launcher_str_" + itemId,
        EquippedSocketType.HelicopterLanding => "landing-launcher_hel_" + itemId,
        _ => itemId,
    };

    /// <summary>The types of socket from which a kind of pawn is launched.</summary>
    public static EquippedSocketType[] LauncherSockets(PawnType pawnType) => pawnType switch
    {
        PawnType.Airplane or PawnType.Helicopter => [EquippedSocketType.Vehicle],
        PawnType.Landing => [EquippedSocketType.StraightLanding, EquippedSocketType.HelicopterLanding],
        _ => [],
    };
}

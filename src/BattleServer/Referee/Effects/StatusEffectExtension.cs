using System.Globalization;

namespace Quill.Referee.Effects;

/// <summary>Reads the id of a status effect, such as "Fire_2": its kind, and the sector of the hull that it affects.</summary>
public static class StatusEffectExtension
{
    public static string GetStatusEffectName(this string effectId)
    {
        int underscore = effectId.IndexOf('_');
        return underscore > 0 ? effectId[..underscore] : effectId;
    }

    /// <summary><see cref="StatusEffectType.None"/> for an unknown name. Case does not matter.</summary>
    public static StatusEffectType GetStatusEffectType(this string effectId) =>
        Enum.TryParse(effectId.GetStatusEffectName(), ignoreCase: true, out StatusEffectType type) ? type : StatusEffectType.None;

    /// <summary>0 when the id has no sector.</summary>
    public static int GetStatusEffectSector(this string effectId)
    {
        int underscore = effectId.IndexOf('_');
        return underscore > 0 && int.TryParse(effectId.AsSpan(underscore + 1), CultureInfo.InvariantCulture, out int sector) ? sector : 0;
    }
}

namespace Quill.Referee.Effects;

/// <summary>Gives a ship the buffs of its satellites while they are alive.</summary>
public sealed class SatelliteBuffService : IService
{
    [Dependency] readonly SatelliteConfig? _SatelliteConfig;
    [Dependency] readonly StatModificationService _StatModificationService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly Dictionary<uint, List<StatModificationId>> _AppliedBuffsMap = [];
    readonly Dictionary<uint, BaseSatelliteInfo> _SatelliteBuffInfoMap = [];

    public void Initialize()
    {
        _SignalBus.Subscribe<GameEntityDeathSignal>(death => RemoveBuffs(death.GameId), this);
        _SignalBus.Subscribe<SpawnPawnSignal>(spawn => AddBuffs(spawn.PawnGameId), this);
        foreach (var satellite in _SatelliteConfig?.Satellites ?? [])
            _SatelliteBuffInfoMap[satellite.PawnGameId] = satellite;
    }

    void AddBuffs(uint pawn)
    {
        if (!_SatelliteBuffInfoMap.TryGetValue(pawn, out var satellite))
            return;

        // A respawn takes a satellite back on board without killing it, and its next launch must not add the buffs twice.
        RemoveBuffs(pawn);
        _AppliedBuffsMap[pawn] = satellite.Buffs.ConvertAll(buff => _StatModificationService.AddStatModification(
            pawn, satellite.OwnerGameId, buff.ModificationType, buff.StatType, buff.ModificationValue));
    }

    void RemoveBuffs(uint pawn)
    {
        if (_AppliedBuffsMap.Remove(pawn, out var buffs))
            buffs.ForEach(_StatModificationService.RemoveStatModification);
    }
}

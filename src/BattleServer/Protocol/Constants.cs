namespace Quill.Protocol;

// These enumerations are sent as numbers: new members go at the end.

public enum PawnType : byte { None, Ship, Helicopter, Airplane, Landing, Satellite }

public enum PawnSubtype : byte
{
    None, Destroyer, Cruiser, Frigate, Carrier, Submarine, WingShip,
    Helicopter, Fighter, Bomber, StealthFighter, StealthBomber,
    Hovercraft, LandingArtillery, LandingRocket, LandingAA, LandingRepair, LandingRadio,
    PlaneDrone, TransportHelicopter,
    Satellite, SupportSatellite, ScoutSatellite, FlamethrowerSatellite, SatelliteMinelayer,
}

public enum EquippedSocketType : byte { Weapon, Vehicle, Ability, StraightLanding, HelicopterLanding, Camouflage, Satellite }

public enum StatType : byte { Speed, Turn, Roll, EffectResistance, OutgoingDamage, IncomingDamage, Health, Visibility, Drag, RudderSpeed }

public enum StatModificationType { NumericPercentage, NumericAbsolute, NumericReplacing, None }

public enum StatusEffectType : byte { None, Fire, Sink, Mark }

public enum BotType : byte { None, Ship, Helicopter, Airplane, Submarine, Carrier }

public enum GameModeType
{
    TeamDeathMatchGameMode = GameMode.TestGameMode,
    TutorialGameMode = GameMode.TutorialGameMode,
    TestDriveMode = GameMode.TestDriveMode,
}

/// <summary>The game modes as the battle configuration names them.</summary>
public static class GameMode
{
    /// <summary>The team battle.</summary>
    public const byte TestGameMode = 255;
    public const byte TutorialGameMode = 228;
    public const byte TestDriveMode = 100;
}

public static class AiConstant
{
    /// <summary>The short player id that means nobody.</summary>
    public const byte NO_OWNER = 228;
}

/// <summary>The limits of what a hosted room considers possible. Everything that designers create must stay below them.</summary>
public static class FairPlay
{
    /// <summary>Per weapon. A burst can consist of a full magazine and the shots that a broken connection has held back.</summary>
    public const float ShotsASecond = 8, ShotsAtOnce = 60;

    /// <summary>In metres a second.</summary>
    public const float FastestShip = 7;
}

public static class StatusEffectConfig
{
    /// <summary>Whether a repair ends the effect.</summary>
    public static bool IsNegativeEffect(StatusEffectType effectType) =>
        effectType is StatusEffectType.Fire or StatusEffectType.Sink or StatusEffectType.Mark;
}

using Vantor.Entities;

namespace Zeph.Signals;

/// <summary>An enemy pawn has come into sight; announced once until it is lost again.</summary>
public readonly record struct DetectPawnSignal(uint GameId);

/// <summary>An enemy torpedo has come into sight; announced once until it is lost again.</summary>
public readonly record struct DetectTorpedoProjectileSignal(uint GameId);

/// <summary>A missile alert has begun on the pawn that the local player controls; the id is always 0.</summary>
public readonly record struct DetectProjectileSignal(uint GameId);

/// <summary>A tutorial step sets the distances from which a ship is detected.</summary>
public readonly record struct ChangeVisionSignal(Entity ShipEntity, float BaseDetectionDistance, float MaxDetectionDistance);

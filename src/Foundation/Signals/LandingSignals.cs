using Vantor.Entities;

namespace Zeph.Signals;

/// <summary>A helicopter squadron has begun a landing.</summary>
public readonly record struct HelicopterLandingStartedSignal;

/// <summary>A landing craft is seen ready to land for the first time.</summary>
public readonly record struct LandingReadySignal;

/// <summary>A landing craft has stopped its engine to land.</summary>
public readonly record struct LandingStopSignal(Entity Entity);

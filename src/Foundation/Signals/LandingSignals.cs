using Vantor.Entities;

namespace Zeph.Signals;

/// <summary>A helicopter squadron has begun a landing.</summary>
/// <param name="TroopsId">Of the squadron that it puts ashore.</param>
public readonly record struct HelicopterLandingStartedSignal(uint TroopsId);

/// <summary>The helicopter under the camera flies to its landing by itself from now on, or the landing has been called off.</summary>
public readonly record struct WatchedHelicopterLandingSignal(bool FliesAlone);

/// <summary>A landing craft is seen ready to land for the first time.</summary>
public readonly record struct LandingReadySignal;

/// <summary>A landing craft has stopped its engine to land.</summary>
public readonly record struct LandingStopSignal(Entity Entity);

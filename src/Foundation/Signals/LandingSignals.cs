using Vantor.Entities;

namespace Zeph.Signals;

/// <summary>A helicopter squadron has started a landing.</summary>
/// <param name="TroopsId">The squadron that it puts ashore.</param>
public readonly record struct HelicopterLandingStartedSignal(uint TroopsId);

/// <summary>The helicopter under the camera now flies to its landing automatically, or the landing has been cancelled.</summary>
public readonly record struct WatchedHelicopterLandingSignal(bool FliesAlone);

/// <summary>For the first time, a landing craft has been seen ready to land.</summary>
public readonly record struct LandingReadySignal;

/// <summary>A landing craft has stopped its engine to land.</summary>
public readonly record struct LandingStopSignal(Entity Entity);

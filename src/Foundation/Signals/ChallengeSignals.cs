namespace Zeph.Signals;

/// <summary>A challenge has begun.</summary>
public readonly record struct ChallengeStartedSignal(string Id);

/// <summary>A challenge has been cancelled.</summary>
public readonly record struct ChallengeCanceledSignal(string Id);

/// <summary>A challenge has made progress or is complete.</summary>
public readonly record struct ChallengeUpdatedSignal(string Id, int Progress, bool Completed);

/// <summary>A chest starts to open or a wheel to turn: notifications of challenges must wait.</summary>
public readonly record struct ChestOpenStartSignal;

/// <summary>The chest is open or the wheel has stopped: notifications of challenges may go on.</summary>
public readonly record struct ChestOpenEndSignal;

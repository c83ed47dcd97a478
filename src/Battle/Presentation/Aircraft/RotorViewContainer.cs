namespace Zeph.Presentation.Aircraft;

/// <summary>One rotor: what is turned, the blurred disc and the real blades.</summary>
public sealed record RotorViewContainer(Transform RootRotar, Transform FakeRotar, Transform RealRotar, bool ReverseRotation = false);

namespace Zeph.Lifecycle;

/// <summary>The sockets of a pawn, in the order of their ids. Each may carry any of the settings below.</summary>
public sealed class SpawnSocketItemDataAuthoring : Authoring
{
    public List<SceneObject> Sockets = [];

    public override void Bake(Baker baker)
    {
        baker.AddBuffer(Sockets.Select(socket => new SocketOverrideElement { Entity = baker.EntityOf(socket) }));
        baker.AddBuffer<PawnShootPivotSource>();
        baker.Add(new SpawnSocketItemData
        {
            SocketPositions = [.. Sockets.Select(socket => socket.Transform.LocalPosition)],
            SocketRotations = [.. Sockets.Select(socket => socket.Transform.LocalRotation)],
            SocketRotationRanges = Each((SocketRotationRangeAuthoring range) => range.RotationRange, -1),
            SocketViewScales = Each((SocketScaleViewAuthoring view) => view.ViewScale, 1),
            SocketViewInvertAxis = Each((SocketScaleViewAuthoring view) => view.InvertAxis, default),
            SocketCameraViewAngleX = Each((SocketCameraDataAuthoring camera) => camera.CameraAngleX, SocketCameraDataAuthoring.UsualAngleX),
            SocketCameraViewAngleY = Each((SocketCameraDataAuthoring camera) => camera.CameraAngleY, SocketCameraDataAuthoring.UsualAngleY),
            SocketViewMaxCount = Each((SocketViewCountAuthoring count) => count.MaxViewCount, -1),
            ShowDeckState = Each((ShowDeckStateAuthoring deck) => deck.Show, true),
        });
    }

    TValue[] Each<TSetting, TValue>(Func<TSetting, TValue> read, TValue otherwise) where TSetting : Component =>
        [.. Sockets.Select(socket => socket.Get<TSetting>() is { } setting ? read(setting) : otherwise)];
}

/// <summary>On a socket: the whole arc, in degrees, in which its weapon turns.</summary>
public sealed class SocketRotationRangeAuthoring : Component
{
    public float RotationRange;
}

/// <summary>On a socket: scale and mirroring of its item.</summary>
public sealed class SocketScaleViewAuthoring : Component
{
    public float ViewScale = 1;
    public Bool3 InvertAxis;
}

/// <summary>On a socket: how many parked vehicles are shown at most.</summary>
public sealed class SocketViewCountAuthoring : Component
{
    public int MaxViewCount = 1;
}

/// <summary>On a socket: whether its aircraft are shown on deck. Without this component they are.</summary>
public sealed class ShowDeckStateAuthoring : Component
{
    public bool Show;
}

/// <summary>On a socket: the angles from which the hangar's camera looks at it.</summary>
public sealed class SocketCameraDataAuthoring : Component
{
    public const float UsualAngleX = -140, UsualAngleY = 20;

    public float CameraAngleX = UsualAngleX;
    public float CameraAngleY = UsualAngleY;
}

using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Vantor.Controls;
using Vantor.Entities;
using VantorDI;
using Zeph.Core.Debugging;
using Zeph.Presentation;
using Zeph.Weapons.Targeting;

namespace Zeph.Tests.Core;

public sealed class DebugToolTests : IMessageSender, IDisposable
{
    readonly App _App = new();
    readonly World _World = World.Current = new World();
    readonly List<object> _Sent = [];

    void IMessageSender.SendMessage<T>(T message, bool reliable) => _Sent.Add(message);

    public void Dispose()
    {
        _World.Dispose();
        _App.Dispose();
    }

    [Fact]
    public void The_cheat_keys_ask_for_damage_and_take_back_only_what_the_room_gave()
    {
        var cheats = new TestAddBuffManagedSystem();
        _World.Systems.Add(cheats);
        new Container().RegisterInstance<IMessageSender>(this).Inject(cheats);
        Assert.Equal(Build.IsDevelopment, cheats.Enabled);
        cheats.Enabled = true;
        _World.Run();
        Tap(Key.V);
        Assert.Empty(_Sent);

        var ship = _World.Create(new GameEntityId { Id = 77 });
        var gift = new StatModificationId(1u << 31);
        _World.Add<CameraTargetTag>(ship);
        _World.AddBuffer<StatModificationElement>(ship)
            .AddRange(new() { StatModificationId = new(1) }, new() { StatModificationId = gift });
        Tap(Key.V);
        Tap(Key.C);

        Assert.Collection(
            _Sent,
            message => Assert.Equal(77u, Assert.IsType<AddStatModificationMessage>(message).TargetGameId),
            message => Assert.Equal(gift, Assert.IsType<RemoveStatModificationMessage>(message).StatModificationId));
    }

    [Fact]
    public void Lines_are_drawn_only_for_an_aim_with_a_target_and_for_a_remote_pawn()
    {
        var arrows = new DebugDrawTargetSystem();
        _World.Systems.Add(arrows);
        arrows.Enabled = true;
        var view = new SceneObject("View").Add(new RawNetworkView());
        var pawn = _World.Create(new ExtrapolatedData { Rot = Quaternion.Identity });
        var target = _World.Create();
        _World.Place(target, new TransformData(new Vector3(0, 0, 50), Quaternion.Identity));
        _World.Add<NetworkMovementInput>(pawn);
        _World.Add<TargetData>(pawn);
        _World.Add<FireData>(pawn);
        _World.Add<SightData>(pawn);
        Assert.Equal(0, LinesOfAFrame());

        _World.Get<TargetData>(pawn).Target = target;
        Assert.Equal(5, LinesOfAFrame());
        _World.Add<RemoteTag>(pawn);
        Assert.Equal(5, LinesOfAFrame());
        _App.Interface.Overlay.IsOpen = true;
        Assert.Equal(5 + 13, LinesOfAFrame());

        int LinesOfAFrame()
        {
            _App.Step();
            _World.Step();
            view.UpdateView(_World, pawn);
            return _App.Graphics.DebugLines.Count;
        }
    }

    void Tap(Key key)
    {
        _App.Input[key].Tap();
        _App.Step(3);
    }
}

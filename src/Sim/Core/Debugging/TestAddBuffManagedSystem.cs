/*
 * Turns two key releases into stat modification requests for the entity that the camera follows.
 * It only sends messages and changes no stats itself. Removal takes its id from the pawn's own
 * modification buffer, so C does nothing until a modification with a network id is listed there.
 */
using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Vantor.Controls;

namespace Zeph.Core.Debugging;

/// <summary>In development builds: V asks the room for enormous damage for the followed pawn, C takes back the first one.</summary>
public sealed class TestAddBuffManagedSystem : EntitySystem
{
    [Dependency] readonly IMessageSender _MessageSender = null!;

    protected override void OnCreate() => Enabled = Build.IsDevelopment;

    protected override void OnUpdate()
    {
        var input = App.Current.Input;
        var pawn = World.First<CameraTargetTag>();
        if (input[Key.V].WasReleased && World.TryGet(pawn, out GameEntityId id))
        {
            _MessageSender.SendMessage(new AddStatModificationMessage
            {
                TargetGameId = id.Id,
                StatType = StatType.OutgoingDamage,
                ModificationType = StatModificationType.NumericPercentage,
                ModificationValue = 200,
            }, reliable: true);
        }

        // Picks the first modification with a network id, whatever its stat or source, so not
        // necessarily the one that V asked for. The pattern tests IsNetwork again because
        // FirstOrDefault gives a default element when none matches.
        if (input[Key.C].WasReleased && World.TryGetBuffer<StatModificationElement>(pawn, out var modifications)
            && modifications.FirstOrDefault(element => element.StatModificationId.IsNetwork).StatModificationId is { IsNetwork: true } gift)
        {
            _MessageSender.SendMessage(new RemoveStatModificationMessage { StatModificationId = gift }, reliable: true);
        }
    }
}

/*
 * Checks how a request to use an ability spreads from one pawn to its squadron. The test builds a
 * squadron of three with one member already destroyed, sends the request for the leader, and reads
 * the control data of the leader and the last member. The nested service decides whether the pawn
 * counts as a squadron member.
 */
using Quill.Referee.Pawns;
using Vantor.Entities;

namespace Zeph.Tests.Abilities;

public sealed class AbilityRequestTests
{
    const uint Aircraft = 0x1110_0000, Ship = 0x1090_0000, FirstGun = 0x8000;

    [Theory]
    [InlineData(Aircraft, true)]
    [InlineData(Ship, false)]
    public void A_squadron_uses_an_ability_together(uint pawnId, bool wingmanToo)
    {
        using var world = new World();
        Entity squadron = world.Create(), leader = Pawn(), lost = Pawn(), wingman = Pawn();
        world.Add(leader, new OwnerData { Entity = squadron });
        world.AddBuffer<SquadronParticipantElement>(squadron)
            .AddRange(new() { Entity = leader }, new() { Entity = lost }, new() { Entity = wingman });
        // The destroyed member stays listed between the other two, so the request has to pass over
        // it and still reach the wingman.
        world.Destroy(lost);

        // The id sent is a gun's, 0x1110_8000 for the aircraft, yet the service below answers true
        // to 0x1110_0000 alone, so the pawn's id must be worked out first.
        world.ActivateAbility(new OneAircraft(), pawnId + FirstGun, leader, abilityIndex: 2);

        Assert.Equal(new AbilityControlData { Activate = true, AbilityIndex = 2 }, world.Get<AbilityControlData>(leader));
        Assert.Equal(wingmanToo, world.Get<AbilityControlData>(wingman).Activate);

        Entity Pawn() => world.Create(new AbilityControlData());
    }

    sealed class OneAircraft : ISquadronInfoService
    {
        public bool IsSquadronMember(uint pawnGameId) => pawnGameId == Aircraft;
        /// <summary>
        /// Throwing makes the test fail if the request comes to rely on anything but the membership
        /// question.
        /// </summary>
        public bool IsSquadron(uint gameId) => throw new NotSupportedException();
        public IReadOnlyList<uint> GetSquadronParticipants(uint squadronGameId) => throw new NotSupportedException();
        public IReadOnlyList<uint> GetSquadronsForLauncher(uint launcherGameId) => throw new NotSupportedException();
        public uint GetSquadronGameId(uint pawnGameId) => throw new NotSupportedException();
        public uint GetSquadronLauncherGameId(uint pawnGameId) => throw new NotSupportedException();
        public byte GetSquadronOwner(uint squadronGameId) => throw new NotSupportedException();
    }
}

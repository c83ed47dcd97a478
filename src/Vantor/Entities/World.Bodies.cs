using Vantor.Bodies;

namespace Vantor.Entities;

public sealed partial class World
{
    BodySpace? _Bodies;

    /// <summary>Gravity, contacts, rays and overlaps.</summary>
    public BodySpace Bodies => _Bodies ??= new BodySpace(this);

    /// <summary>The rigid body of an entity that has one.</summary>
    public Body Body(Entity entity) => new(this, entity);
}

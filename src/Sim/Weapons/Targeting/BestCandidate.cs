namespace Zeph.Weapons.Targeting;

/// <summary>Keeps the candidate with the highest score; of equal ones the first.</summary>
struct BestCandidate()
{
    float _Score = float.NegativeInfinity;

    /// <summary>The null entity until something is offered.</summary>
    public Entity Entity { get; private set; }

    public void Offer(Entity candidate, float score)
    {
        if (score > _Score)
        {
            Entity = candidate;
            _Score = score;
        }
    }
}

/*
 * Gathers sampler positions into a WaveBatch and writes the summed water back to each sampler as
 * its Result. A batch is summed when it is full, when the next sampler has other options, and once
 * more at the end for the rest: ten samplers with equal options make a batch of eight and one of
 * two.
 */
namespace Zeph.Physics.Waves;

/// <summary>Finds the water under every sampler, once for all fixed steps of the frame.</summary>
public sealed class OceanSampleSystem : EntitySystem
{
    /// <summary>
    /// Slot i holds the sampler whose point is slot i of the batch.
    /// </summary>
    readonly Entity[] _Waiting = new Entity[WaveBatch.Capacity];
    WaveBatch _Batch;
    OceanSampleOptions _Options;
    (Entity Entity, WorldMatrix Matrix) _LastParent;

    protected override void OnUpdate()
    {
        if (!World.TryGetSingleton(out ServerTime time))
            return;

        _Batch = new WaveBatch(World.Buffer<WaveDriver>(World.First<Ocean>()).Span, time.RoomSeconds);
        // Hulls move between frames, so a matrix kept from the last one would be stale.
        _LastParent = (Entity.Null, new WorldMatrix());
        foreach (var sampler in World.Each<OceanSampler, TransformData>())
        {
            ref readonly var options = ref World.Get<OceanSampler>(sampler).Options;
            if (_Batch.Count == WaveBatch.Capacity || options != _Options)
            {
                // The waiting points were asked for with the old options, so they are summed
                // before _Options changes.
                SampleWaiting();
                _Options = options;
            }

            _Waiting[_Batch.Count] = sampler;
            _Batch.Add(PositionOf(sampler));
        }

        SampleWaiting();
    }

    /// <summary>The sensors of a hull follow each other, so its matrix is worked out once for all of them.</summary>
    Vector3 PositionOf(Entity sampler)
    {
        var local = World.Get<TransformData>(sampler).Position;
        if (!World.TryGet(sampler, out ParentData parent))
            return local;

        if (parent.Entity != _LastParent.Entity)
            _LastParent = (parent.Entity, World.ComputeMatrix(parent.Entity));
        return _LastParent.Matrix.TransformPoint(local);
    }

    void SampleWaiting()
    {
        _Batch.Sum(_Options);
        for (int i = 0; i < _Batch.Count; i++)
            World.Get<OceanSampler>(_Waiting[i]).Result = _Batch.Result(i);
        _Batch.Clear();
    }
}

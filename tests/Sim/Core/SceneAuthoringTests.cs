/*
 * Turns a small tree of scene objects with authoring components into entities by one app step,
 * then checks that references between scene objects arrive as references between entities.
 */
using Vantor.Entities;

namespace Zeph.Tests.Core;

public sealed class SceneAuthoringTests : IDisposable
{
    readonly App _App = new();
    readonly World _World = World.Current = new World();

    public void Dispose()
    {
        _World.Dispose();
        _App.Dispose();
    }

    [Fact]
    public void A_scene_object_can_name_its_owner_its_bone_and_what_follows_the_sea_below_it()
    {
        var thing = new SceneObject("Thing");
        var ship = new SceneObject("Ship", thing);
        // Owner and Target both name the child object, so the last assertion can demand one and
        // the same living entity in both places.
        thing.Add(new OwnerDataAuthoring { Owner = ship });
        thing.Add(new BoneOnViewDataAuthoring { BoneId = "Mast" });
        thing.Add(new OceanSamplerAuthoring());
        thing.Add(new OceanSamplerTranslationAuthoring { Target = ship });
        _App.Step();

        var entity = _World.First<OceanSampler>();
        var owner = _World.Get<OwnerData>(entity).Entity;
        Assert.True(_World.Exists(owner));
        Assert.Equal((owner, "Mast"), (_World.Get<OceanSamplerTranslation>(entity).Target, _World.Get<BoneOnViewData>(entity).BoneId));
    }
}

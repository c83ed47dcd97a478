using Quill.Hosting;
using Quill.Rendering;
using Quill.Toolbox;
using VantorDI;

namespace Zeph.Tests.Rendering;

public sealed class ShadersWarmUpServiceTests
{
    const string Collections = "ShaderVariantsCollections/Battle/";

    [Fact]
    public void Warms_in_the_background_until_it_is_told_to_hurry()
    {
        using var app = new App();
        var service = new ShadersWarmUpService();
        new Container()
            .RegisterInstance<IResourceLoaderService>(new ResourceLoaderService())
            .RegisterInstance(new SceneObject("Events").Add<VantorEventProvider>())
            .Inject(service);

        service.WarmUpShaders(force: false, Collections);
        app.Step(3);
        Assert.True(service.WarmUpInProgress);
        service.WarmUpShaders(force: true, Collections);
        Assert.False(service.WarmUpInProgress);

        service.WarmUpShaders(force: false, Collections);
        Assert.True(app.RunUntil(() => !service.WarmUpInProgress, limitSeconds: 5));
    }
}

using QXGame;

namespace Game.Tests;

public class DeliveryUrlTests
{
    [Theory]
    [InlineData(" HTTPS://Levels.Example.com.:443/ ", "https://levels.example.com")]
    [InlineData("https://levels.example:8443", "https://levels.example:8443")]
    [InlineData("https://[::1]:8443/", "https://[::1]:8443")]
    [InlineData("https://bücher.example", "https://xn--bcher-kva.example")]
    [InlineData("https://lev\u2026els.example", "invalid_host")]
    [InlineData(null, "empty")]
    [InlineData("  ", "empty")]
    [InlineData("levels.example", "not_absolute")]
    [InlineData("/levels", "not_absolute")]
    [InlineData("http://x.example", "unsupported_scheme")]
    [InlineData("file:///srv/levels", "unsupported_scheme")]
    [InlineData("https://x.example/a", "non_root_path")]
    [InlineData("https://x.example?a", "query_or_fragment")]
    [InlineData("https://u@x.example", "user_info")]
    public void OnlyRootsOfHttpsHostsAreSources(string? value, string rootOrReason)
    {
        LevelDeliveryUrlPolicy.TryNormalizeBaseUrl(value, false, out var root, out var reason);
        Assert.Equal(rootOrReason, root ?? reason);
    }

    [Theory]
    [InlineData("lv/0123", "https://x.example/lv/0123")]
    [InlineData("lv/", "invalid_remote_path")]
    [InlineData("lv/../secret", "invalid_remote_path")]
    [InlineData("lv/a:b", "invalid_remote_path")]
    [InlineData("/lv/a", "invalid_remote_path")]
    [InlineData("x/lv/a", "invalid_remote_path")]
    public void RequestsStayBelowTheRoot(string path, string addressOrReason)
    {
        LevelDeliveryUrlPolicy.TryCreateRequestUri("https://x.example/", path, false, out var address, out var reason);
        Assert.Equal(addressOrReason, address?.AbsoluteUri ?? reason);
    }

    [Fact]
    public void TwoSpellingsOfAHostAreOne()
    {
        Assert.True(LevelDeliveryUrlPolicy.AreEquivalent("https://A.example:443/", "https://a.example", false));
        Assert.False(LevelDeliveryUrlPolicy.AreEquivalent(null, null, false));
    }
}

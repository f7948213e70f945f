using Engine;

namespace QXGame;

/// <summary>What lies behind the board: a colour, or a picture that fills the screen.</summary>
public sealed class LevelBackground : Component
{
    const int BehindEverything = -1000;

    public Camera levelCamera = null!;

    /// <summary>Grows with every change, so that a picture which comes too late is dropped.</summary>
    int _changes;
    Texture? _fileTexture;
    SpriteRenderer? _picture;

    public void ApplyColor(Color color)
    {
        CleanUp();
        levelCamera.Background = color;
    }

    /// <summary>Shows a picture file once it is read. One that can't be read is logged and changes nothing.</summary>
    public void ApplyTextureFromPath(string filePath)
    {
        Show(++_changes).Forget();

        async Task Show(int change)
        {
            var texture = await Texture.Load(filePath);
            if (change != _changes)
            {
                texture.Dispose();
                return;
            }
            CleanUp();
            _fileTexture = texture;
            ApplyTexture(texture);
        }
    }

    /// <summary>Stretches a picture over the whole screen. It stays the caller's.</summary>
    public void ApplyTexture(Texture texture)
    {
        _picture ??= new Node("picture", levelCamera.Node).Add<SpriteRenderer>();
        _picture.SortingOrder = BehindEverything;
        _picture.Sprite = Sprite.Of(texture);
        Fit();
    }

    /// <summary>Takes the picture away.</summary>
    public void CleanUp()
    {
        _changes++;
        _picture?.Node.Destroy();
        _picture = null;
        _fileTexture?.Dispose();
        _fileTexture = null;
    }

    protected override void OnLateUpdate() => Fit();

    protected override void OnDestroy() => CleanUp();

    void Fit()
    {
        if (_picture is null)
            return;
        var view = levelCamera.View;
        if (_picture.Size.X != view.Width || _picture.Size.Y != view.Height)
            _picture.Size = new(view.Width, view.Height);
    }
}

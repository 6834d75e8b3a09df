namespace Engine;

/// <summary>A font that keeps its letters in a texture, where they can get other places.</summary>
public interface ILetterTexture
{
    event Action? TextureChanged;
}

/// <summary>Follows the font of a text, whose letters stand wrong as soon as the font's texture has changed.</summary>
internal sealed class LetterWatch(Action changed)
{
    private const int MaximumTries = 3;
    private ILetterTexture? _font;
    private bool _hasChanged;

    /// <summary>The text is taking its letters now and sees to changes by itself.</summary>
    internal bool IsPlacing { get; private set; }

    internal void Follow(ILetterTexture? font)
    {
        if (_font is not null)
            _font.TextureChanged -= OnTextureChanged;
        _font = font;
        if (_font is not null)
            _font.TextureChanged += OnTextureChanged;
    }

    /// <summary>Drawing a letter can empty the texture under the letters before it: then all are placed once more.</summary>
    internal void Place<T>(T text, Action<T> place)
    {
        IsPlacing = true;
        try
        {
            _hasChanged = true;
            for (int i = 0; i < MaximumTries && _hasChanged; i++)
            {
                _hasChanged = false;
                place(text);
            }
        }
        finally
        {
            IsPlacing = false;
        }
    }

    private void OnTextureChanged()
    {
        _hasChanged = true;
        changed();
    }
}

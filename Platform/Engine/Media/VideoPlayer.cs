namespace Engine;

/// <summary>
/// Shows a clip in a render texture or on a renderer, by the game's clock. Without either target it takes the renderer
/// beside it. Disabling it stops it.
/// </summary>
public sealed class VideoPlayer : SceneComponent
{
    public bool IsLooping;
    public bool PlayOnEnable;

    /// <summary>The picture is stretched over it.</summary>
    public RenderTexture? TargetTexture;

    /// <summary>Its own copy of its first material gets the picture.</summary>
    public Renderer? TargetRenderer;

    /// <summary>The texture of that material; empty for its main one.</summary>
    public string TargetProperty = "";

    private readonly VideoScreens _screens = new();

    /// <summary>Null while it is stopped.</summary>
    private VideoDecoder? _decoder;

    /// <summary>The game's time at which the clip was at its start, had it run without a pause.</summary>
    private double _startedAt;

    /// <summary>Another clip begins at its start: at once if the player is playing.</summary>
    [field: Serialized]
    public VideoClip? Clip
    {
        get => field.Alive();
        set
        {
            if (ReferenceEquals(field, value))
                return;
            bool wasPlaying = IsPlaying;
            Stop();
            field = value;
            if (wasPlaying)
                Play();
        }
    }

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds from the clip's start.</summary>
    public double Position { get; private set; }

    /// <summary>Goes on after a pause, else begins at the start. Does nothing without a clip or while it is disabled.</summary>
    public void Play()
    {
        ThrowIfDestroyed();
        if (IsPlaying || !IsActiveAndEnabled || Clip is not { } clip)
            return;
        _decoder ??= new VideoDecoder(clip);
        _startedAt = Time.Now - (Position < clip.Length ? Position : 0);
        IsPlaying = true;
        Refresh();
    }

    /// <summary>The frame stays on the screen, as the last one does at the end of a clip.</summary>
    public void Pause()
    {
        ThrowIfDestroyed();
        Refresh();
        IsPlaying = false;
    }

    /// <summary>Goes back to the start. The render texture becomes clear, and the material gets its own texture back.</summary>
    public void Stop()
    {
        ThrowIfDestroyed();
        End();
    }

    protected override void OnEnable()
    {
        if (PlayOnEnable)
            Play();
    }

    protected override void OnDisable() => End();

    protected override void LateUpdate() => Refresh();

    private void End()
    {
        (IsPlaying, Position) = (false, 0);
        _screens.Clear();
        _decoder?.Dispose();
        _decoder = null;
    }

    private void Refresh()
    {
        if (_decoder is null)
            return;
        if (Clip is not { } clip || _decoder.Texture == null)
        {
            End(); // the clip was unloaded, or somebody has destroyed the picture
            return;
        }
        if (IsPlaying)
            FollowClock(clip.Length);

        int frame = clip.FrameAt(Position);
        bool isNew = frame != _decoder.Frame;
        if (isNew && !_decoder.MoveTo(frame))
        {
            Log.Error($"The clip '{clip.Name}' is damaged at frame {_decoder.Frame}.", this);
            End();
            return;
        }
        Material? material = FindMaterial();
        int property = material == null ? 0 : TargetProperty.Length > 0 ? Shader.PropertyToId(TargetProperty) : material.MainTextureId;
        _screens.Show(_decoder.Texture, isNew, TargetTexture, material, property);
    }

    private void FollowClock(double length)
    {
        // A time that is summed from frames of the game may fall a hair short of the mark that it means.
        Position = Math.Round(Time.Now - _startedAt, 5);
        if (Position < length)
            return;
        if (IsLooping && length > 0 && double.IsFinite(Position))
        {
            Position %= length;
            _startedAt = Time.Now - Position;
        }
        else
        {
            (IsPlaying, Position) = (false, length);
        }
    }

    private Material? FindMaterial()
    {
        Renderer? renderer = TargetRenderer == null && TargetTexture == null ? GameObject.GetComponent<Renderer>() : TargetRenderer;
        return renderer != null ? renderer.Material : null;
    }
}

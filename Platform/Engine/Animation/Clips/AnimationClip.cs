namespace Engine;

/// <summary>What an animator can play.</summary>
public abstract class Motion : SettingsAsset;

/// <summary>
/// Values that change over time, and events at some of these times. A new one is empty. The fields are read once, when
/// the clip is loaded or first used.
/// </summary>
public sealed class AnimationClip : Motion
{
    /// <summary>A clip, such as a model's, whose movements and events this one takes over and adds to.</summary>
    public AnimationClip? Source;
    public ClipCurve[] Curves = [];
    public AnimationEvent[] Events = [];
    public bool Loop;

    private readonly Track[] _modelTracks = [];
    private ClipContent? _content;
    private bool _isBeingRead;

    public AnimationClip()
    {
    }

    internal AnimationClip(Track[] modelTracks) => _modelTracks = modelTracks;

    /// <summary>In seconds: up to the last key or event.</summary>
    public float Length => Content.Length;

    internal ClipContent Content => _content ??= Read();

    protected override void OnLoaded() => _ = Content;

    protected override EngineObject CopyAsset()
    {
        var copy = new AnimationClip(_modelTracks);
        ObjectCopier.CopyFields(this, copy);
        return copy;
    }

    private ClipContent Read()
    {
        if (_isBeingRead)
            throw new InvalidDataException($"The clip '{Name}' is its own source.");
        _isBeingRead = true;
        try
        {
            ClipContent? source = Source != null ? Source.Content : null;
            Track[] own = [.. _modelTracks, .. CurveTrack.Group(Curves)];
            IEnumerable<Track> inherited = (source?.Tracks ?? []).Select(track => track.Without(own)).OfType<Track>();
            return new ClipContent(InstanceId, [.. inherited, .. own], [.. source?.Events ?? [], .. Events], Loop);
        }
        finally
        {
            _isBeingRead = false;
        }
    }
}

using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>Data on its way back from the device.</summary>
public sealed class AsyncReadback
{
    private readonly Action<AsyncReadback> _callback;
    private byte[] _data = [];

    internal AsyncReadback(Action<AsyncReadback> callback) => _callback = callback;

    public bool IsDone { get; private set; }

    /// <summary>The source could not be read, or was released before the data came; there is none.</summary>
    public bool HasError { get; private set; }

    /// <summary>The size in pixels of a texture's level.</summary>
    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>The storage that is read.</summary>
    internal DeviceResource? Source { get; set; }

    public ReadOnlySpan<T> GetData<T>() where T : unmanaged => MemoryMarshal.Cast<byte, T>(_data);

    internal void Complete(byte[] data, int width = 0, int height = 0)
    {
        if (Source is { IsDisposed: true })
        {
            Fail();
            return;
        }
        _data = data;
        Width = width;
        Height = height;
        Tell();
    }

    internal void Convert(TextureFormat from, TextureFormat to)
    {
        var colors = new Color[Width * Height];
        PixelFormats.Read(from, _data, colors);
        _data = new byte[colors.Length * PixelFormats.Size(to)];
        PixelFormats.Write(to, colors, _data);
    }

    internal void Fail()
    {
        HasError = true;
        Tell();
    }

    private void Tell()
    {
        IsDone = true;
        try
        {
            _callback(this);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}

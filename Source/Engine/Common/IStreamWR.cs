namespace Tulk;

/// <summary>A record that writes and reads its own fields, in a fixed order.</summary>
public interface IStreamWR
{
    void Write(MemoryStore store);

    void Read(MemoryStore store);
}

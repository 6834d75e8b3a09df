/*
 * Keeps the blocked sound tags, in one set for all objects and in further sets by object id.
 * PostEventImp asks Admits, which consults both, before it loads or posts anything. An object's
 * set goes when its last tag is unblocked, or in TickForSoundTag once its id is no longer
 * registered. Tags are compared exactly, including case.
 */
using Engine;

namespace Tulk.Audio;

/// <summary>Posts with a blocked tag are refused. What plays already goes on.</summary>
public sealed partial class WwiseProvider
{
    /// <summary>
    /// Scratch list for TickForSoundTag, empty again at the end of each run.
    /// </summary>
    private readonly List<ulong> RemoveBlockSoundTagGameObjectList = [];

    public HashSet<string> BlockSoundTagSet { get; } = [];

    public Dictionary<ulong, HashSet<string>> GameObjectBlockSoundTagSetDict { get; } = [];

    /// <summary>On one object, or without one on all. False when nothing has changed.</summary>
    public bool BlockSoundByTag(string? tag, GameObject? gameObject = null)
    {
        if (string.IsNullOrEmpty(tag))
            return false;
        // Add is false for a tag already blocked, so only a real change is logged and answered
        // with true.
        if (gameObject == null)
            return BlockSoundTagSet.Add(tag) && Tell($"拦截\"{tag}\"标签的声音.");
        // Registers the object if need be, so a tag can be blocked before the object's first
        // sound. Unblocking only looks the object up.
        if (!AkGameObjectManager.RegisterGameObject(gameObject, out ulong id))
            return false;
        if (!GameObjectBlockSoundTagSetDict.TryGetValue(id, out HashSet<string>? tags))
            GameObjectBlockSoundTagSetDict.Add(id, tags = []);
        return tags.Add(tag);
    }

    public bool UnblockSoundByTag(string? tag, GameObject? gameObject = null)
    {
        if (string.IsNullOrEmpty(tag))
            return false;
        if (gameObject == null)
            return BlockSoundTagSet.Remove(tag) && Tell($"取消拦截\"{tag}\"标签的声音.");
        if (!AkGameObjectManager.IsGameObjectRegister(gameObject, out ulong id)
            || !GameObjectBlockSoundTagSetDict.TryGetValue(id, out HashSet<string>? tags) || !tags.Remove(tag))
            return false;
        // An empty set blocks nothing, and would only be walked over in each tick.
        if (tags.Count == 0)
            GameObjectBlockSoundTagSetDict.Remove(id);
        return true;
    }

    /// <summary>Whether the id is registered, and the tag is blocked neither there nor everywhere.</summary>
    internal bool Admits(string? tag, ulong akGameObjectID) =>
        !IsBlockedEverywhere(tag) && AkGameObjectManager.IsAkGameObjectRegister(akGameObjectID) && !IsBlockedOn(akGameObjectID, tag);

    /// <summary>
    /// A null tag is never blocked, here or on an object.
    /// </summary>
    internal bool IsBlockedEverywhere(string? tag) => tag is not null && BlockSoundTagSet.Contains(tag);

    internal bool IsBlockedOn(ulong akGameObjectID, string? tag) =>
        tag is not null && GameObjectBlockSoundTagSetDict.GetValueOrDefault(akGameObjectID)?.Contains(tag) == true;

    /// <summary>
    /// Tick runs this right after AkGameObjectManager.Tick, so it sees the registrations as that
    /// call left them. Ids are gathered first and removed afterwards, so the dictionary does not
    /// change while its keys are walked.
    /// </summary>
    private void TickForSoundTag()
    {
        foreach (ulong id in GameObjectBlockSoundTagSetDict.Keys)
        {
            if (!AkGameObjectManager.IsAkGameObjectRegister(id))
                RemoveBlockSoundTagGameObjectList.Add(id);
        }
        foreach (ulong id in RemoveBlockSoundTagGameObjectList)
            GameObjectBlockSoundTagSetDict.Remove(id);
        RemoveBlockSoundTagGameObjectList.Clear();
    }
}

namespace Drovan.Rendering;

/// <summary>A renderer's records, one of each class, made when first asked for and kept as long as the renderer.</summary>
public sealed class FrameData
{
    private static uint s_ID;

    private readonly List<uint> typeIDs = [];
    private RenderPassData?[] datas = new RenderPassData?[64];

    public T Get<T>() where T : RenderPassData, new()
    {
        uint id = TypeID<T>.id;
        while (id >= datas.Length)
            Array.Resize(ref datas, datas.Length * 2);
        if (datas[id] is T record)
            return record;
        typeIDs.Add(id);
        var made = new T();
        datas[id] = made;
        return made;
    }

    /// <summary>Makes every record invalid.</summary>
    public void Clear()
    {
        foreach (uint id in typeIDs)
            datas[id]!.isValid = false;
    }

    /// <summary>Each record class has one number for the whole process, given when it is first asked for.</summary>
    private static class TypeID<T>
    {
        internal static readonly uint id = s_ID++;
    }
}

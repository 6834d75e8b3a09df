using System.Text;

namespace Engine;

/// <summary>
/// Parameters, by name or by its hash. One that the controller lacks, or has with another type, reads as zero and is not
/// set: components ask all kinds of figures for their own parameters in every frame.
/// </summary>
public sealed partial class Animator
{
    private const int LongestNameOnStack = 256;

    public IReadOnlyList<AnimatorParameter> Parameters => Machine?.Plan.Parameters ?? [];

    /// <summary>The 32-bit FNV-1a hash of the name in UTF-8, and 0 for no name. Content stores these numbers.</summary>
    public static int StringToHash(string? name)
    {
        int size = Encoding.UTF8.GetMaxByteCount(name?.Length ?? 0);
        Span<byte> bytes = size <= LongestNameOnStack ? stackalloc byte[LongestNameOnStack] : new byte[size];
        return StringToHash(bytes[..Encoding.UTF8.GetBytes(name, bytes)]);
    }

    internal static int StringToHash(ReadOnlySpan<byte> name)
    {
        uint hash = 2166136261;
        foreach (byte next in name)
            hash = (hash ^ next) * 16777619;
        return name.IsEmpty ? 0 : (int)hash;
    }

    public float GetFloat(int id) => (float)Get(id, AnimatorParameterType.Float);

    public float GetFloat(string name) => GetFloat(StringToHash(name));

    public void SetFloat(int id, float value) => Set(id, AnimatorParameterType.Float, RequireFinite(value, "value of a parameter"));

    public void SetFloat(string name, float value) => SetFloat(StringToHash(name), value);

    /// <summary>Goes a part of the way to a value: in the damping time all but a third or so, however the time is cut up.</summary>
    public void SetFloat(int id, float value, float dampingTime, float seconds)
    {
        RequireAmount(seconds, "time of a step");
        double left = RequireFinite(dampingTime, "damping time") > 0 ? Math.Exp(-seconds / dampingTime) : 0;
        SetFloat(id, (float)double.Lerp(value, GetFloat(id), left));
    }

    public int GetInteger(int id) => (int)Get(id, AnimatorParameterType.Int);

    public int GetInteger(string name) => GetInteger(StringToHash(name));

    public void SetInteger(int id, int value) => Set(id, AnimatorParameterType.Int, value);

    public void SetInteger(string name, int value) => SetInteger(StringToHash(name), value);

    /// <summary>Also tells whether a trigger is set.</summary>
    public bool GetBool(int id) => Get(id, AnimatorParameterType.Bool) != 0;

    public bool GetBool(string name) => GetBool(StringToHash(name));

    public void SetBool(int id, bool value) => Set(id, AnimatorParameterType.Bool, value ? 1 : 0);

    public void SetBool(string name, bool value) => SetBool(StringToHash(name), value);

    /// <summary>It stays set until a transition has used it.</summary>
    public void SetTrigger(int id) => Set(id, AnimatorParameterType.Trigger, 1);

    public void SetTrigger(string name) => SetTrigger(StringToHash(name));

    public void ResetTrigger(int id) => Set(id, AnimatorParameterType.Trigger, 0);

    public void ResetTrigger(string name) => ResetTrigger(StringToHash(name));

    private double Get(int id, AnimatorParameterType type) => Machine?.Parameters.Get(id, type) ?? 0;

    private void Set(int id, AnimatorParameterType type, double value) => Machine?.Parameters.Set(id, type, value);
}

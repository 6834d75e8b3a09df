using System.Numerics;
using Engine;

namespace Game.EM;

/// <summary>The circles in which an elimination match is played, one after the other.</summary>
[Serializable]
public sealed class EMCircle
{
    /// <summary>The largest scale of each is its diameter.</summary>
    public Transform?[] circles = [];
    public Durations[] durations = [];

    /// <summary>The key of the circle's effect.</summary>
    public string fx_prefab_uuid = "";
    public float damage_per_second;
    public float damage_time_step = 1;

    private int Count => Math.Min(circles.Length, durations.Length);

    /// <summary>As many as have durations; one without a transform is a point at the origin.</summary>
    public Circles ToCircles() => new()
    {
        circles = Array.ConvertAll(circles[..Count], ToCircle),
        durations = durations[..Count],
        fx_prefab_uuid = fx_prefab_uuid,
        damage_per_second = damage_per_second,
        damage_time_step = damage_time_step,
    };

    /// <summary>Whether the record can be used; the log says why not.</summary>
    public bool Justify()
    {
        if (Count == 0)
        {
            Log.Error("Circle 配置数量不能为零.");
            return false;
        }
        if (Array.Exists(circles, static circle => circle == null))
        {
            Log.Error("Circle 缺少引用.");
            return false;
        }
        return true;
    }

    private static Circle ToCircle(Transform? circle)
    {
        if (circle == null)
            return default;
        Vector3 scale = circle.LossyScale;
        return new Circle { center = circle.Position, radius = 0.5f * Math.Max(scale.X, Math.Max(scale.Y, scale.Z)) };
    }

    public struct Circle
    {
        public Vector3 center;
        public float radius;
    }

    public struct Durations
    {
        public float duration_for_stay_still;
        public float duration_for_collapsion;
    }

    public struct Circles
    {
        public Circle[]? circles;
        public Durations[]? durations;
        public string? fx_prefab_uuid;
        public float damage_per_second;
        public float damage_time_step;
    }
}

/*
 * Builds a crowd of bone trees that share one controller and times whole frames of the main loop
 * twice: first with one state playing in a layer, then with both layers held in a transition. Run
 * makes the clips and the controller, Skeleton hangs an animator on a tree of bones, and Frame is
 * the step that gets timed. The paths in Clip must match the names and nesting that Skeleton gives
 * its objects, or the tracks would find no bone to move.
 */
using System.Numerics;
using Engine;

namespace Benchmarks;

/// <summary>
/// 200 skeletons of 30 bones with two layers, without skins. The clips are as dense as a model's: 30 keys a second for the
/// rotation and the position of every bone. The upper layer moves two thirds of them at a part of its weight.
/// </summary>
internal static class AnimationBenchmark
{
    private const int Skeletons = 200;
    private const int Limbs = 6;
    private const int BonesOfLimb = 5;
    private const int Keys = 31;

    internal static void Run()
    {
        // The fixed seed gives the same clips and start times in each run, so that results can be
        // compared.
        var random = new Random(1);
        AnimatorState State(string name) => new() { Name = name, Clip = Clip(random) };
        // 6 * 2 / 3 = 4, so the mask names limb0 to limb3 and leaves out limb4 and limb5.
        var upperBody = new BoneMask { Paths = [.. Enumerable.Range(0, Limbs * 2 / 3).Select(static limb => $"limb{limb}")] };
        var controller = new AnimatorController
        {
            Layers =
            [
                new() { States = [State("walk"), State("run")] },
                new() { Name = "Upper", Weight = 0.7f, Mask = upperBody, States = [State("wave"), State("strike")] },
            ],
        };
        var root = new GameObject("crowd");
        Animator[] animators = [.. Enumerable.Range(0, Skeletons).Select(_ => Skeleton(root.Transform, controller))];
        // Moves the animators on by different parts of a second, so that the crowd does not play
        // in step.
        foreach (Animator animator in animators)
            animator.Update(random.NextSingle());
        Measure.Report("a frame of 200 skeletons", 1, () => Frame(animators));

        foreach (Animator animator in animators)
        {
            // The duration counts in lengths of a clip, which lasts a second here, so the blend
            // goes on for far longer than the measuring.
            animator.CrossFade("run", normalizedDuration: 1e4f);
            animator.CrossFade("strike", normalizedDuration: 1e4f);
        }
        Measure.Report("the same, every layer in a transition", 1, () => Frame(animators));
        EngineObject.DestroyImmediate(root);
    }

    private static void Frame(Animator[] animators)
    {
        MainLoop.RunFrame(1 / 60f);
        // A swing is 1 to 3 times its reach and so does not pass through zero; a limb still at
        // identity means that the animators did no work and the timing is worthless.
        if (animators[0].Transform.GetChild(0).LocalRotation.IsIdentity)
            throw new InvalidOperationException("Nothing was posed.");
    }

    private static Animator Skeleton(Transform parent, AnimatorController controller)
    {
        Transform top = Child(parent, "skeleton");
        for (int limb = 0; limb < Limbs; limb++)
        {
            Transform bone = Child(top, $"limb{limb}");
            for (int i = 1; i < BonesOfLimb; i++)
                bone = Child(bone, "bone");
        }
        Animator animator = top.GameObject.AddComponent<Animator>()!;
        animator.Controller = controller;
        return animator;
    }

    private static Transform Child(Transform parent, string name)
    {
        Transform child = new GameObject(name).Transform;
        child.SetParent(parent);
        return child;
    }

    private static AnimationClip Clip(Random random)
    {
        // 31 keys make 30 steps: key 15 lies at 0.5 and the last at 1, where the sine is back at
        // its start, so the loop does not jump.
        float[] times = [.. Enumerable.Range(0, Keys).Select(static key => key / (Keys - 1f))];
        var tracks = new List<Track>();
        for (int i = 0; i < Limbs * BonesOfLimb; i++)
        {
            // Track 7 belongs to limb 7 / 5 = 1 at depth 7 % 5 = 2, which gives limb1/bone/bone.
            string path = $"limb{i / BonesOfLimb}" + string.Concat(Enumerable.Repeat("/bone", i % BonesOfLimb));
            var reach = new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle());
            Vector3[] swing = [.. times.Select(time => reach * (2 + MathF.Sin(time * MathF.Tau)))];
            Vector4[] turns = [.. swing.Select(static s => Rotation.FromEuler(s * 40).AsVector4())];
            tracks.Add(new KeyTrack(new Channel(path, ChannelKind.Rotation), times, turns, KeyInterpolation.Linear));
            tracks.Add(new KeyTrack(new Channel(path, ChannelKind.Position), times, [.. swing.Select(static s => s.AsVector4())], KeyInterpolation.Linear));
        }
        return new AnimationClip([.. tracks]) { Loop = true };
    }
}

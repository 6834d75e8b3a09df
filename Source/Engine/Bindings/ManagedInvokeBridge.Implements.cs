/*
 * Fills the table in which __Invoker looks up the handler for each call of the script. Connect
 * runs this right after creating the table and before loading the script library, so handlers are
 * in place when the script makes its first call. The classes enter their own handlers through
 * their Bind methods. An id that nobody has bound is logged when the script calls it, and gets no
 * answer.
 */
using Tulk.Impl;
using Tulk.SDK;

namespace Tulk;

public static partial class ManagedInvokeBridge
{
    /// <summary>
    /// Needs a fresh managed_implements, since Bind writes to it without a test. It runs again at
    /// every set-up, because Release drops the table. An exception in here makes Setup log it,
    /// release everything and return false.
    /// </summary>
    private static void __BindImplements()
    {
        // Stores the handler at the index given by the id's number; binding the same id again
        // would replace it.
        Bind(MethodSigCS.ObjectFreeWrapper, CSImplements.ObjectFreeWrapper);
        DebugImpl.Bind();
        ApplicationImpl.Bind();
        DynamicGIImpl.Bind();
        AssetImpl.Bind();
        TransformImpl.Bind();
        ComImpl.Bind();
        SceneImpl.Bind();
        SceneManagerImpl.Bind();
        GOImpl.Bind();
        GyroscopeImpl.Bind();
        LocationServiceImpl.Bind();
        CompassImpl.Bind();
        InputImpl.Bind();
        TouchScreenKeyboardImpl.Bind();
        CursorImpl.Bind();
        UIImpl.Bind();
        AnimationCurveImpl.Bind();
        CameraImpl.Bind();
        LineRendererImpl.Bind();
        GradientImpl.Bind();
        RendererImpl.Bind();
        MeshRendererImpl.Bind();
        SkinnedMeshRendererImpl.Bind();
        TrailRendererImpl.Bind();
        MeshFilterImpl.Bind();
        ColliderImpl.Bind();
        RigidbodyImpl.Bind();
        RaycastHitImpl.Bind();
        ScreenImpl.Bind();
        SphereColliderImpl.Bind();
        BoxColliderImpl.Bind();
        CapsuleColliderImpl.Bind();
        MeshColliderImpl.Bind();
        CharacterControllerImpl.Bind();
        PhysicsImpl.Bind();
        PhysicsSceneImpl.Bind();
        AnimatorImpl.Bind();
        AnimationImpl.Bind();
        LayerMaskImpl.Bind();
        AnimatorClipInfoImpl.Bind();
        ParticleSystemImpl.Bind();
        GraphicsImpl.Bind();
        GraphicsSettingsImpl.Bind();
        NavMeshPathImpl.Bind();
        NavMeshImpl.Bind();
        NavMeshAgentImpl.Bind();
        GizmosImpl.Bind();
        DebugDrawImpl.Bind();
        EnvironmentImpl.Bind();
        TimeImpl.Bind();
        WwiseAudioManagerImpl.Bind();
        WwiseEventImpl.Bind();
        NavMeshPathQueryResultImpl.Bind();
        NavMeshQuerySingletonImpl.Bind();
        AnimatorOverrideControllerImpl.Bind();
        RenderSettingsImpl.Bind();
        StringPool.Bind();
        QualitySettingsImpl.Bind();
        AudioImpl.Bind();
        LightmapSettingsImpl.Bind();
        LightProbesImpl.Bind();
        SDKBridge.Bind();
        AudioRecorderImpl.Bind();
        RtcVideoImpl.Bind();
        ActorMessageTracerImpl.Bind();
        SystemInfoImpl.Bind();
        HotfixImpl.Bind();
        SVCBridge.Bind();
        VideoPlayerImpl.Bind();
    }
}

/*
 * Answers questions about the running program and lets the caller change two settings or end it.
 * The getters leave their store unread and pass one value to SharedInvokeStack.Return, while the
 * setters and Quit read one value, hand it to App unchanged and return nothing. Most answers come
 * straight from App at the time of the call, but the language comes from DeviceInfo, and the
 * editor and console questions are constantly false. The version depends on hotfix support: with
 * it the bundles' version is reported, without it App.Version, so the two can differ for the same
 * program.
 */
using Engine;

namespace Tulk.Impl;

/// <summary>Facts about the program, and its end.</summary>
public static partial class ApplicationImpl
{
    /// <summary>
    /// The access modifier makes a body compulsory: calls to a plain partial void method vanish
    /// when it has none, whereas here the build fails. The handlers are private, so code outside
    /// this class cannot name them to register them itself.
    /// </summary>
    public static partial void Bind();

    /// nothing -> text
    private static void Application_getVersion(MemoryStore store) =>
        SharedInvokeStack.Return(HotfixManager.SupportHotfix() ? HotfixManager.GetBundlesVersion() : App.Version);

    /// nothing -> bool
    private static void Application_getIsPlaying(MemoryStore store) => SharedInvokeStack.Return(App.IsPlaying);

    /// nothing -> bool
    private static void Application_getIsFocus(MemoryStore store) => SharedInvokeStack.Return(App.IsFocused);

    /// nothing -> bool
    private static void Application_getIsRunInBackground(MemoryStore store) => SharedInvokeStack.Return(App.RunInBackground);

    /// nothing -> bool
    private static void Application_getIsMobilePlatform(MemoryStore store) => SharedInvokeStack.Return(App.IsMobile);

    /// nothing -> bool
    private static void Application_getIsConsolePlatform(MemoryStore store) => SharedInvokeStack.Return(false);

    /// nothing -> bool
    private static void Application_getIsEditor(MemoryStore store) => SharedInvokeStack.Return(false);

    /// nothing -> text
    private static void Application_getDataPath(MemoryStore store) => SharedInvokeStack.Return(App.DataPath);

    /// nothing -> text
    private static void Application_getStreamingAssetPath(MemoryStore store) => SharedInvokeStack.Return(App.StreamingAssetsPath);

    /// nothing -> text
    private static void Application_getPersistentDataPath(MemoryStore store) => SharedInvokeStack.Return(App.PersistentDataPath);

    /// nothing -> text
    private static void Application_getTemporaryCachePath(MemoryStore store) => SharedInvokeStack.Return(App.TemporaryCachePath);

    /// nothing -> text
    private static void Application_getAbsoluteURL(MemoryStore store) => SharedInvokeStack.Return(App.AbsoluteUrl);

    /// nothing -> text
    private static void Application_getInstallerName(MemoryStore store) => SharedInvokeStack.Return(App.InstallerName);

    /// nothing -> text
    private static void Application_getIdentifier(MemoryStore store) => SharedInvokeStack.Return(App.Identifier);

    /// nothing -> int
    private static void Application_getTargetFrameRate(MemoryStore store) => SharedInvokeStack.Return(App.TargetFrameRate);

    /// nothing -> int `SystemLanguage`
    private static void Application_getSystemLanguage(MemoryStore store) => SharedInvokeStack.Return(DeviceInfo.Current.Language);

    /// bool
    private static void Application_setIsRunInBackground(MemoryStore store) => App.RunInBackground = store.Read<bool>();

    /// int
    private static void Application_setTargetFrameRate(MemoryStore store) => App.TargetFrameRate = store.Read<int>();

    /// int exit code
    private static void Application_Quit(MemoryStore store) => App.Quit(store.Read<int>());
}

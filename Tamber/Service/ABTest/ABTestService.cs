/*
 * Passes experiment registration and lookups to the platform SDK, without keeping any values
 * itself.
 */
using Ferrow;

namespace Tamber;

public interface IABTestService : IService
{
    bool RegisterExperiment(string? key, string? defaultValue, string? owner, string? description, bool isBindUser);

    /// <param name="withExposure">The player counts as having seen the variant.</param>
    string GetExperimentValue(string? key, bool withExposure);
}

public sealed class ABTestService : IABTestService
{
    private readonly MainSDK tamber = FerrowMgr.instance.SDK;

    /// <summary>
    /// The names guard against mixing up neighbouring strings, as the SDK takes description, owner
    /// and default value in another order than this method.
    /// </summary>
    public bool RegisterExperiment(string? key, string? defaultValue, string? owner, string? description, bool isBindUser) =>
        tamber.SdkRegisterExperiment(key: key, description: description, owner: owner, defaultValue: defaultValue, isBindUser);

    public string GetExperimentValue(string? key, bool withExposure)
    {
        // Just logs: the request still goes to the SDK with that key.
        if (string.IsNullOrEmpty(key))
            GLog.LogError("Experiment key is null.");
        return tamber.SdkGetExperimentValue(key, withExposure);
    }
}

/*
 * Tracks which agreement version was accepted and whether the age gate was passed, both in the
 * stored values. Serve registers all targets at once, and its local functions share its
 * parameters, so there is no state besides the store. Queries are answered directly, while panels
 * answer through events once a button is pressed.
 */
using Engine;
using Engine.Json;

namespace Device.Services;

/// <summary>The user agreement and the age gate.</summary>
internal static class AgreementService
{
    private const string GuideEvent = "showLicenseUpdateGuideResult";
    private const string AgeEvent = "ageGateResult";
    private const string AgreedVersion = "agreedVersion";
    private const string PassedAgeGate = "passedAgeGate";
    private const string Terms =
        "This program keeps its ids, a guest account and its reports in your data folder, and sends them to nobody.";

    internal static void Serve(LocalDevice device, StoredValues stored, Panels panels, int currentVersion)
    {
        device.Serve("checkProtocolVersion", _ => HasChanged());
        device.Serve("checkProtocolUpdateType", _ => HasChanged() ? 1 : 0); // both texts, or neither
        // Records consent without a panel or an event; the version checks then report no change.
        device.Accept("setUserHasAgreedProtocolsUpdate", _ => stored[AgreedVersion] = currentVersion);
        device.Accept("setAgreeConsent", parameters => stored["consent"] = parameters.Flag("isAgree"));

        // The program takes any report of the guide for consent, so a refusal ends it without one.
        device.DeclareEvent(GuideEvent);
        device.Accept("showLicenseUpdateGuide", _ => panels.Show(new Panel("Agreement", "The agreement has changed", Terms,
            new PanelButton("Agree", Agree),
            new PanelButton("Quit", static () => App.Quit()))));
        ServeText("requestShowLicense", "User agreement");
        ServeText("requestShowPrivacyPolicy", "Privacy policy");

        device.DeclareEvent(AgeEvent);
        device.Accept("ageGateInterface", _ => panels.Show(new Panel("Age", "Your age", "Are you 18 or older?",
            new PanelButton("Yes", () => AnswerAge(true)),
            new PanelButton("No", () => AnswerAge(false)))));
        // A missing answer counts as not passed, the same as a stored false.
        device.Serve("queryAgeGateStatusInterface", _ => stored[PassedAgeGate]?.ToPlain() is true);
        device.Accept("modifyAgeGateStatusInterface", parameters => stored[PassedAgeGate] = parameters.Flag("status"));

        // The first query stores the current version if none is there, and so reports no change.
        // After that any difference counts, up or down: 1 stored and 2 current gives true, and
        // checkProtocolUpdateType answers 1.
        bool HasChanged() => !currentVersion.Equals((stored[AgreedVersion] ??= new JsonValue(currentVersion)).ToPlain());

        void Agree()
        {
            // Stored before the event is raised, so a program that checks the version on receiving
            // it finds no change.
            stored[AgreedVersion] = currentVersion;
            device.RaiseEvent(GuideEvent, Outcome.Success().With("hasAgree", true));
        }

        // "No" is also a successful outcome; only "result" tells the two answers apart.
        void AnswerAge(bool passed)
        {
            stored[PassedAgeGate] = passed;
            device.RaiseEvent(AgeEvent, Outcome.Success().With("result", passed));
        }

        // Both titles show the same text. The closing event is declared by AccountService, not
        // here.
        void ServeText(string target, string title) => device.Accept(target, _ => panels.Show(new Panel(title, title, Terms,
            new PanelButton("Close", () => device.RaiseEvent(AccountService.PanelClosedEvent, Outcome.Success())))));
    }
}

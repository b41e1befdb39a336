/*
 * Chooses which global light shines as scenes and nodes come and go. A scan walks the scene's
 * roots and passes each light it finds to ExchangeGlobalLight, which turns off the one before, so
 * the last one found stays on. Where there is no live current light after the scan, the default
 * takes over. All methods share the three light fields.
 */
namespace Varnel.Ostrel;

/// <summary>Keeps exactly one global light enabled: the scene's last own one, or else a neutral default.</summary>
public sealed class RenderService
{
    public const string GLOBAL_LIGHT_NAME = "GlobalLight", DEBUG_LIGHTS_NAME = "DebugLights", ADDITIONAL_LIGHT_NAME = "AdditionalLight";

    GlobalLight? defaultGlobalLight, currentGlobalLight, additionalLight;

    /// <summary>Starts over, after a scene change.</summary>
    public void UpdateCurrentSceneLights()
    {
        Switch(defaultGlobalLight, on: false);
        Switch(currentGlobalLight, on: false);
        Switch(additionalLight, on: false);
        currentGlobalLight = null;

        SetGlobalLight();
        if (Scenes.Roots.Any(root => root.Name == SceneType.Pot.ToJpnName())) SetDebugLights();
        SceneCheckGlobalLight(excluded: null);
    }

    public void SetGlobalLight()
    {
        var root = FindOrCreateRoot(GLOBAL_LIGHT_NAME);
        defaultGlobalLight = root.Get<GlobalLight>() ?? root.Add<GlobalLight>();
        // After a scene change the current light is null, so the default starts dark and is lit
        // only if the scan finds no other.
        defaultGlobalLight.Enabled = defaultGlobalLight == currentGlobalLight;
    }

    /// <summary>Gives the room a node for lights to try out.</summary>
    public void SetDebugLights() => FindOrCreateRoot(DEBUG_LIGHTS_NAME);

    public void UpdateCurrentSceneShaders()
    {
        foreach (var root in Scenes.Roots) UpdateObjectShaders(root);
    }

    public void UpdateObjectShaders(Node root) => CheckGlobalLight(root, excluded: null);

    public void CheckGlobalLight(Node root, GlobalLight? excluded)
    {
        // The name test passes over the default light, which would otherwise count as one of the
        // scene's own.
        foreach (var light in root.Below<GlobalLight>(sleeping: true))
            if (light != excluded && !light.Name.Contains(GLOBAL_LIGHT_NAME)) ExchangeGlobalLight(light);
    }

    public void ExchangeGlobalLight(GlobalLight light)
    {
        // Switching off comes first, so that passing the current light again still leaves it on.
        Switch(currentGlobalLight, on: false);
        currentGlobalLight = light;
        light.Enabled = true;
    }

    public void CheckCurrentGlobalLight()
    {
        if (currentGlobalLight.Live() == null && defaultGlobalLight.Live() is { } light) ExchangeGlobalLight(light);
    }

    /// <summary>Call it before a node with lights is destroyed, so that another light takes over.</summary>
    public void DeleteCheckGlobalLight(Node leaving)
    {
        foreach (var light in leaving.Below<GlobalLight>(sleeping: true))
        {
            // Forgetting it lets CheckCurrentGlobalLight fall back to the default if the scan
            // finds nothing else.
            if (light == currentGlobalLight) currentGlobalLight = null;
            light.Enabled = false;
            // The light is excluded because its node is still in the scene, where the scan would
            // find it again.
            SceneCheckGlobalLight(light);
        }
    }

    public void SceneCheckGlobalLight(GlobalLight? excluded)
    {
        foreach (var root in Scenes.Roots) CheckGlobalLight(root, excluded);
        CheckCurrentGlobalLight();
    }

    /// <summary>A light for a special look, which shines until it is deleted.</summary>
    public GlobalLight SetAdditionalGlobalLight(Node parent)
    {
        // The current light is switched off but not forgotten, so DelAdditionalGlobalLight can
        // turn it on again.
        Switch(currentGlobalLight, on: false);
        additionalLight.Live()?.Node.Destroy();
        return additionalLight = new Node(ADDITIONAL_LIGHT_NAME, parent).Add<GlobalLight>();
    }

    public void DelAdditionalGlobalLight()
    {
        additionalLight.Live()?.Node.Destroy();
        additionalLight = null;
        Switch(currentGlobalLight, on: true);
        SceneCheckGlobalLight(excluded: null);
    }

    static Node FindOrCreateRoot(string name) => Scenes.Roots.FirstOrDefault(root => root.Name.Contains(name)) ?? new Node(name);

    /// <summary>
    /// Does nothing for a light that is null or no longer live, so callers needn't check.
    /// </summary>
    static void Switch(GlobalLight? light, bool on) => light.Live()?.Enabled = on;
}

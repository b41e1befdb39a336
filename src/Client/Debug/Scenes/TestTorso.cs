/*
 * Creates an avatar without items, sets its scale, place and colour, and gives it a touch area, so
 * that a TransformerSurface can move it; ThumbnailEditor and ZqfViewer get their dummies here.
 */
namespace Varnel.Ostrel.Develop;

using Varnel.Ostrel.Avatar;

static class TestTorso
{
    /// <summary>A bare dummy that can be moved and scaled.</summary>
    public static async Task<Avorin> CreateAsync(string template, Node parent, Vector3 position, float scale)
    {
        var torso = await AvorinCreator.CreateTorsoAsync(template, itemIds: [], parent);
        torso.SetScale(scale);
        torso.SetRotate(0);
        torso.SetPosition(position);
        torso.SetColorIndex(AvorinDef.ColorType.BODY, 0);
        torso.Render.UpdateOrderForce(layerName: "", order: 0);
        // A template without the head bone or the controller skips this step.
        torso.RootObject.Search(AvorinDef.BoneDownHead)?.Get<FacialAnimController>()?.ForceInitialize();
        Transformer.TapScriptEnable(torso.Node, Transformer.Body);
        return torso;
    }
}

/*
 * Tells apart the sources that a layer can have, one for each opening word that `Layer.Parse`
 * accepts.
 */
namespace ContentBuilder.Sounds;

enum LayerSource { Sine, Noise, Wave, Fm, String }

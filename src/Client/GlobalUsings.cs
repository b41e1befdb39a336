global using System.Numerics;
global using Corvel;
global using Corvel.UI;
global using Engine;
global using R3;

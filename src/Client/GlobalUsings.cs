global using System.Numerics;
global using Corvel;
global using Engine;
global using R3;

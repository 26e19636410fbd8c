void main()
{
    vec3 p, n;
    findPlace(p, n);
    gl_Position = uScene[17] * p.x + uScene[18] * p.y + uScene[19] * p.z + uScene[20];
}

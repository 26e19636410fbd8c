void main()
{
    vec3 p, n;
    findPlace(p, n);
    gl_Position = toScreen(p);
}

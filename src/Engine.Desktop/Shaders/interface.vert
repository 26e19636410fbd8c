layout(location = 0) in vec2 aPosition; // pixels from the bottom left
layout(location = 1) in vec2 aPart;
layout(location = 2) in vec4 aColour;
uniform vec2 uScale;                    // 2 / size of the picture
out vec2 vPart;
out vec4 vColour;

void main()
{
    gl_Position = vec4(aPosition * uScale - 1., 0., 1.);
    vPart = aPart;
    vColour = aColour;
}

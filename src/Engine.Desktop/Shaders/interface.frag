in vec2 vPart;
in vec4 vColour;
out vec4 oColour;
uniform sampler2D uTexture;

void main() { oColour = vColour * texture(uTexture, vPart); }

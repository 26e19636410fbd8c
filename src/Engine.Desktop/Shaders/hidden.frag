out vec4 oColour;

void main() { oColour = uHidden; }

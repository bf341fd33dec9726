in vec3 vPlace;
uniform float cutOff;
void main() { if (vPlace.y > cutOff) discard; }

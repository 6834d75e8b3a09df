// Both stages of a pass that draws nothing.
void main()
{
#ifdef VERTEX_STAGE
    gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
#endif
}

// Vitest scales the frame of a test to the size of the window. In Firefox, Playwright can't click in a frame
// with a transform, even if its scale is 1. So the window there is larger than the frames, and this removes
// the transform.
const style = window.parent.document.createElement('style');
style.textContent = '#vitest-tester { transform: none !important }';
window.parent.document.head.append(style);

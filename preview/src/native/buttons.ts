import AccessibilityUtil from 'react-native-web/dist/modules/AccessibilityUtil';

// Renders the phone's buttons as elements with the role of a button instead of `button` elements. A phone's
// button may contain a text field or another button, which HTML forbids for `button`, and browsers style that
// element.
const getElement = AccessibilityUtil.propsToAccessibilityComponent;
AccessibilityUtil.propsToAccessibilityComponent = (props) => {
	const element = getElement(props);
	return element === 'button' ? undefined : element;
};

const TAKES_FOCUS = 'input, textarea, select, button, [contenteditable=true]';

// As on a phone, a tap on a control must not take the focus, and with it the keyboard, from a text.
document.addEventListener('mousedown', (event) => {
	const target = event.target as Element;
	if (target.closest('[role]') && !target.closest(TAKES_FOCUS)) event.preventDefault();
});

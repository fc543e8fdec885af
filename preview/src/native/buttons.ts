import AccessibilityUtil from 'react-native-web/dist/modules/AccessibilityUtil';

// A phone's button may hold anything, a text to write in or another button. An element of that name may
// not, and it has a look of its own; the role says the same.
const getElement = AccessibilityUtil.propsToAccessibilityComponent;
AccessibilityUtil.propsToAccessibilityComponent = (props) => {
	const element = getElement(props);
	return element === 'button' ? undefined : element;
};

const TAKES_FOCUS = 'input, textarea, select, button, [contenteditable=true]';

// A tap on a phone's control leaves the focus, and with it the keyboard, to the text that has it.
document.addEventListener('mousedown', (event) => {
	const target = event.target as Element;
	if (target.closest('[role]') && !target.closest(TAKES_FOCUS)) event.preventDefault();
});

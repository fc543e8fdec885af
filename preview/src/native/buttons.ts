import AccessibilityUtil from 'react-native-web/dist/modules/AccessibilityUtil';

// A phone's button may hold anything, a text to write in or another button. An element of that name may
// not, and it has a look of its own; the role says the same.
const getElement = AccessibilityUtil.propsToAccessibilityComponent;
AccessibilityUtil.propsToAccessibilityComponent = (props) => {
	const element = getElement(props);
	return element === 'button' ? undefined : element;
};

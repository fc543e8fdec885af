import NodeManager from 'react-native-gesture-handler/lib/module/web/tools/NodeManager';

// On a phone nothing scrolls with a touch that a gesture has recognised. The browser has to be told.
document.addEventListener(
	'touchmove',
	(event) => {
		const isTaken = Object.values(NodeManager.nodes).some((gesture) => gesture.active);
		if (isTaken && event.cancelable) event.preventDefault();
	},
	{ passive: false, capture: true },
);

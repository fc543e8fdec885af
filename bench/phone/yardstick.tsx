/** The smallest possible app: a single view. */
import { AppRegistry, Text } from 'react-native';

AppRegistry.registerComponent('tessaro', () => () => <Text>One view</Text>);

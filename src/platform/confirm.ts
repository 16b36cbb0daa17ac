import { Alert } from 'react-native';
import type { Confirmation } from './types';

/** Asks in the system's own alert; true only for a yes. */
export const confirm = ({ title, message, yes = 'Yes', no = 'No', isDestructive }: Confirmation) =>
  new Promise<boolean>((resolve) =>
    Alert.alert(
      title,
      message,
      [
        { text: no, style: 'cancel', onPress: () => resolve(false) },
        { text: yes, style: isDestructive ? 'destructive' : 'default', onPress: () => resolve(true) },
      ],
      { cancelable: false },
    ),
  );

import { Text } from 'react-native';
import type { Handed } from '@/domain/containers';
import type { DocRecord } from '@/store/records';

/** TODO: its look. A doc inside a message or a task; `DocContainer` hands it its record. */
export const DocCard = ({ name }: Partial<Handed<DocRecord>>) => <Text>{name}</Text>;

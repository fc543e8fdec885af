import type { BlockEditProps } from '@veltrane/block-editor';
import type { ReelixAttributes } from '../metadata';

export type PanelProps = Pick<BlockEditProps<ReelixAttributes>, 'attributes' | 'setAttributes'>;

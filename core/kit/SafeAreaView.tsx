import { SafeAreaView as ToolkitView, type Edge, type SafeAreaViewProps } from 'react-native-safe-area-context';

// Above a legacy screen stands its header, which keeps clear of the status bar.
const edges: Edge[] = ['left', 'right', 'bottom'];

export const SafeAreaView = (props: SafeAreaViewProps) => <ToolkitView edges={edges} {...props} />;

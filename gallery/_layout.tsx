import '../global.css';
import { Stack } from 'expo-router';

export default function GalleryLayout() {
  return <Stack screenOptions={{ headerBackButtonDisplayMode: 'minimal' }} />;
}

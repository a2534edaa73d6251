import Sparkles from 'lucide-react-native/icons/sparkles';
import { useEffect, useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { openRoute, type Route } from '@/common/openRoute';
import { useAuth } from '@/core/auth';
import { FileService } from '@/core/files';
import { IconButton } from '@/ui/Button';
import { Colors } from '@/ui/tokens';

/** Whether the school has an AI assistant, for roles that may use one. */
export function useHasAssistant(mayUse: boolean) {
  const { userDetails } = useAuth();
  const schoolId = mayUse && userDetails?.schoolId;
  /** The id of the school, once the server has said that it has an assistant. */
  const [equipped, setEquipped] = useState<string>();

  useEffect(() => {
    let latest = true;
    if (schoolId) FileService.hasAssistant(schoolId).then((has) => latest && setEquipped(has ? schoolId : undefined));
    return () => {
      latest = false;
    };
  }, [schoolId]);
  return !!schoolId && equipped === schoolId;
}

/** The round button over the tabs that opens the AI assistant. */
export function AssistantButton({ route, color }: { route: Route; color: string }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <IconButton
      label="AI assistant"
      icon={Sparkles}
      color={Colors.textOnPrimary}
      onPress={() => openRoute(route)}
      style={{
        position: 'absolute',
        right: 20,
        bottom: 94 + bottom,
        width: 52,
        height: 52,
        borderRadius: 26,
        backgroundColor: color,
        elevation: 6,
        shadowColor: color,
        shadowOffset: { width: 0, height: 4 },
        shadowOpacity: 0.35,
        shadowRadius: 8,
      }}
    />
  );
}
